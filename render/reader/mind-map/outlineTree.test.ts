// @vitest-environment jsdom
import { expect, it } from 'vitest'
import { outlineTree, type OutlineNode } from './outlineTree'

const passages = [{ page_content: '第一段' }, { page_content: '第二段' }]

const contentsOf = ({ content, children }: OutlineNode): string[] => [
  content,
  ...children.flatMap(contentsOf),
]

function show(outline: string): HTMLElement {
  const shown = document.createElement('div')
  shown.innerHTML = contentsOf(outlineTree(outline, passages)).join('<br>')
  return shown
}

it('makes chips of the numbers that have a passage, and of nothing else', () => {
  const shown = show('# 碳\n- 增加 [^2]\n- 减少 [2]\n- 未知 [9] 区间 [1, 2] 公式 $x_{[1]}$')
  const chips = [...shown.querySelectorAll<HTMLElement>('.content-cite')]
  expect(chips.map(({ textContent, dataset }) => [textContent, dataset.cite])).toEqual([
    ['[2]', '2'],
    ['[2]', '2'],
  ])
  expect(shown.textContent).toContain('未知 [9] 区间 [1, 2]')
})

it('keeps the points of a heading that has further headings, tables or code below it', () => {
  const outline = [
    '# 土壤\n- 引言\n## 方法\n1. 取样\n   - 深度\n2. 测定',
    '| 甲 |\n|---|\n| 1 |',
    '### 统计\n- 检验\n## 结果',
  ].join('\n\n')
  const namesOf = ({ content, children }: OutlineNode): unknown[] => [
    content.startsWith('<table') ? '表' : content,
    ...children.map(namesOf),
  ]
  expect(namesOf(outlineTree(outline, []))).toEqual([
    '土壤',
    ['引言'],
    ['方法', ['1. 取样', ['深度']], ['2. 测定'], ['表'], ['统计', ['检验']]],
    ['结果'],
  ])
})

it('shows formulas and lets nothing run or load', () => {
  const shown = show(
    [
      '---\ntitle: 设定\n---\n# 题 <img src=x onerror="alert(1)">',
      '- $E = mc^2$ <script>alert(1)</script>',
      '- [x] 完成 <a href="javascript:alert(1)">链接</a><iframe src="https://example.org"></iframe>',
      '- ![图一](https://example.org/a.png) <b title="&lt;img src=x onerror=alert(1)&gt;">20~30、40~50</b>',
    ].join('\n'),
  )
  expect(shown.querySelectorAll('.katex')).toHaveLength(1)
  expect(shown.querySelectorAll('.check-box.checked')).toHaveLength(1)
  expect(shown.textContent).not.toContain('设定')
  expect(shown.textContent).toContain('图一 20~30、40~50')
  expect(shown.querySelectorAll('script, iframe, [onerror], [href], [src^=https]')).toHaveLength(0)
})
