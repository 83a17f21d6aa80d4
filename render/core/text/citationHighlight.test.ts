import { describe, expect, it } from 'vitest'
import { buildHighlightedTextHtml, scrollCitationHighlightIntoView } from './citationHighlight'

/** The text with its highlights in braces. */
function highlights(html: string): string {
  const page = document.createElement('div')
  page.innerHTML = html
  for (const mark of page.querySelectorAll('mark.citation-popover__content-highlight')) {
    mark.prepend('{')
    mark.append('}')
  }
  return page.textContent!.trim()
}

describe('plain text', () => {
  it.each([
    ['a < b & c', ['b & c'], 'a < {b & c}'],
    ['Cells divide. Cells die.', ['cells'], '{Cells} divide. {Cells} die.'],
    ['细胞 周期，调控机制', ['细胞周期,调控'], '{细胞 周期，调控}机制'],
    ['one two three', ['two three', 'one two', 'absent', '，'], '{one two three}'],
    ['İstanbul and 𝒳 cells', ['cells'], 'İstanbul and 𝒳 {cells}'],
    ['rose by 13%.', ['by 13%'], 'rose {by 13%}.'],
    ['text', [], 'text'],
  ])('%s', (text, fragments, expected) => {
    expect(highlights(buildHighlightedTextHtml(text, fragments))).toBe(expected)
  })

  it('is escaped, and empty when blank', () => {
    expect(buildHighlightedTextHtml('<img src="x">', ['img'])).toBe(
      '&lt;<mark class="citation-popover__content-highlight">img</mark> src=&quot;x&quot;&gt;',
    )
    expect(buildHighlightedTextHtml(' ', ['x'])).toBe('')
  })
})

it('scrolls the first highlight to the middle, else to the top', () => {
  const container = document.createElement('div')
  Object.defineProperty(container, 'clientHeight', { value: 200 })
  container.scrollTop = 50
  scrollCitationHighlightIntoView(container)
  expect(container.scrollTop).toBe(0)

  container.innerHTML = buildHighlightedTextHtml('a b', ['b'])
  const mark = container.querySelector('mark')!
  Object.defineProperty(mark, 'offsetTop', { value: 500 })
  Object.defineProperty(mark, 'offsetHeight', { value: 20 })
  scrollCitationHighlightIntoView(container)
  expect(container.scrollTop).toBe(410)
})
