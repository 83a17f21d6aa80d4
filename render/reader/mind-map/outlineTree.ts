import type { MarkdownIt } from 'markdown-it'
import { Transformer } from 'markmap-lib/no-plugins'
import { withChips } from '../../answers/citations/citationChips'
import { readOutline } from '../../answers/citations/citations'
import { replaceForeignPictures } from '../../answers/foreignPictures'
import { chineseEmphasis } from '../../core/text/chineseEmphasis'
import { sanitizeHtml } from '../../core/text/sanitizeHtml'
import { fillInTex, texMath } from '../../core/text/texMath'

/** A node of the map with its content as HTML. */
export type OutlineNode = ReturnType<Transformer['transform']>['root']

const transformer = new Transformer([
  {
    name: 'outline',
    transform({ parser, beforeParse }) {
      // "20~30、40~50" are two ranges and no index.
      parser.tap((md) => md.use(texMath).use(chineseEmphasis).use(checkBoxes).disable('sub'))
      beforeParse.tap((_md, context) => {
        const settings = /^---\r?\n([^]*?)\r?\n---\r?\n/.exec(context.content)
        if (!settings) return
        context.frontmatterInfo = { lines: 0, offset: settings[0].length }
        context.frontmatter = { title: /^title:\s*(.+)$/m.exec(settings[1])?.[1] }
      })
      return {}
    },
  },
])

/** "[x] " before a point. */
function checkBoxes(md: MarkdownIt): void {
  md.inline.ruler.before('link', 'check_box', (state, isSilent) => {
    const mark = state.pos === 0 && /^\[([ x])\] /.exec(state.src)
    if (!mark || isSilent) return false
    const box = state.push('html_inline', '', 0)
    box.content = `<span class="check-box${mark[1] === 'x' ? ' checked' : ''}"></span>`
    state.pos = mark[0].length
    return true
  })
}

/** The tree of an outline, whose HTML is safe to show. */
export function outlineTree(outline: string, passages: unknown[]): OutlineNode {
  const makeSafe = ({ content, children, ...node }: OutlineNode): OutlineNode => ({
    ...node,
    content: fillInTex(withoutForeignPictures(sanitizeHtml(content))),
    children: children.map(makeSafe),
  })
  return makeSafe(transformer.transform(withPassageChips(outline, passages)).root)
}

/** Numbers without a passage stay text. */
export function withPassageChips(outline: string, passages: unknown[]): string {
  const cited = readOutline(outline)
  const pieces = cited.pieces.map((piece) =>
    typeof piece === 'string' || passages[piece[0].number - 1] ? piece : `[${piece[0].number}]`,
  )
  return withChips({ ...cited, pieces }, ({ number }) => `[${number}]`)
}

export const withoutForeignPictures = (html: string): string =>
  replaceForeignPictures(html, ({ alt }) => {
    const text = document.createElement('span')
    text.textContent = alt || '图片'
    return text
  })
