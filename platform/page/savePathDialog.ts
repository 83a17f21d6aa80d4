import type { PageEnd } from './connection'

export interface SavePath {
  folder: string
  name: string
}

export interface SavePathAnswer extends SavePath {
  /** The user has seen that there is such a file already. */
  replace: boolean
}

/** Why a file cannot be saved there; empty when it can. */
export type SavePathProblem = '' | 'bad-name' | 'unusual-name' | 'no-folder' | 'exists' | 'refused'

const problemTexts: Record<SavePathProblem, string> = {
  '': '',
  'bad-name': '请输入有效的文件名。',
  'unusual-name':
    '文件名不能包含 : * ? " < > |，不能以点或空格结尾，也不能是 CON、NUL 等设备名称。',
  'no-folder': '该文件夹不存在。',
  exists: '该文件夹中已有同名文件。',
  refused: '无法在此写入：文件名过长、文件正被其他程序使用，或该文件夹不允许写入。',
}

const markup = `
  <style>
    :host { all: initial; }
    dialog {
      width: 420px; padding: 24px; border: 0; border-radius: 14px;
      background: var(--surface, #fff); color: var(--ink, #33404f);
      box-shadow: 0 4px 12px rgb(26 35 48 / 8%), 0 16px 40px rgb(26 35 48 / 14%);
      font: 14px/1.5 var(--font, system-ui, sans-serif);
    }
    dialog::backdrop { background: rgb(26 35 48 / 30%); }
    h2 { margin: 0 0 16px; font-size: 16px; color: var(--ink-strong, #1a2330); }
    label { display: block; margin-bottom: 12px; }
    input {
      box-sizing: border-box; width: 100%; margin-top: 4px; padding: 8px 12px;
      border: 1px solid var(--line-strong, #cbd2d9); border-radius: 8px;
      background: none; color: inherit; font: inherit;
    }
    output { display: block; min-height: 21px; color: var(--danger, #b93a32); }
    footer { display: flex; justify-content: flex-end; gap: 8px; margin-top: 12px; }
    button {
      padding: 6px 16px; border: 1px solid var(--line-strong, #cbd2d9); border-radius: 8px;
      background: none; color: inherit; font: inherit;
    }
    button[type='submit'] {
      border-color: transparent; background: var(--accent, #1d6f78); color: var(--on-accent, #fff);
    }
    input:focus-visible, button:focus-visible {
      outline: 2px solid var(--accent, #1d6f78); outline-offset: 1px;
    }
  </style>
  <dialog aria-labelledby="title">
    <form>
      <h2 id="title">保存文件</h2>
      <label>文件名 <input name="name" autocomplete="off" spellcheck="false" /></label>
      <label>文件夹 <input name="folder" autocomplete="off" spellcheck="false" /></label>
      <output role="alert"></output>
      <footer><button type="button">取消</button><button type="submit">保存</button></footer>
    </form>
  </dialog>
`

/** Asks where to save a file, on systems whose own dialog we cannot call. */
export function serveSavePathDialogs(pageEnd: PageEnd): void {
  pageEnd.on('platform:ask-save-path', (_event, suggested: SavePath) => {
    const host = document.createElement('div')
    const root = host.attachShadow({ mode: 'open' })
    root.innerHTML = markup
    const dialog = root.querySelector('dialog')!
    const form = root.querySelector('form')!
    const output = root.querySelector('output')!
    const [name, folder] = root.querySelectorAll('input')
    const [cancel, save] = root.querySelectorAll('button')
    name.value = suggested.name
    folder.value = suggested.folder

    let replace = false
    const showProblem = (problem: SavePathProblem) => {
      replace = problem === 'exists'
      output.value = problemTexts[problem]
      save.textContent = replace ? '替换' : '保存'
    }
    form.oninput = () => showProblem('')
    form.onsubmit = async (event) => {
      event.preventDefault()
      const answer: SavePathAnswer = { name: name.value.trim(), folder: folder.value, replace }
      const problem = (await pageEnd.invoke('platform:save-path', answer)) as SavePathProblem
      if (problem) showProblem(problem)
      else host.remove()
    }
    cancel.onclick = () => dialog.close()
    dialog.onclose = () => {
      host.remove()
      pageEnd.send('platform:save-path', null)
    }

    document.body.append(host)
    dialog.showModal()
    name.focus()
    name.setSelectionRange(0, name.value.replace(/\.[^.]+$/, '').length)
  })
}
