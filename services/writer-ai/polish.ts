import { splitTextToSentences } from '../../render/core/text/splitSentences'
import { TokenLedger } from '../account/tokenLedger'
import { Failure, success } from '../frame/answer'
import { textOf } from '../frame/fields'
import type { Services } from '../frame/services'
import { markup, type Part } from '../pages/markup'
import { wordings } from './wordings'

/** Corrects the wording of a text, sentence by sentence, by a list of words instead of a language model. */
export function addPolish({ route, db }: Services): void {
  const ledger = new TokenLedger(db)

  route('ai', 'POST', '/writer/polish_v2', async (call) => {
    const content = textOf((await call.fields()).content)
    if (!content.trim()) throw new Failure(400, '没有需要润色的内容')
    const items = splitTextToSentences(content, Infinity).flatMap((sentence, index) => {
      const changed = polish(sentence)
      return changed ? { no: index + 1, original: sentence, ...changed } : []
    })
    const answer = JSON.stringify(items)
    ledger.charge(call.user.id, '/writer/polish_v2', content.length + answer.length)
    // As models answer: JSON in a code fence.
    return success({ content: `\`\`\`json\n${answer}\n\`\`\`` })
  })
}

/** Marks what goes and what comes in its place; nothing for a sentence that is well as it is. */
function polish(sentence: string): { polished: string; explanation: string } | undefined {
  const changes = wordings
    .flatMap(({ found, better, reason }) =>
      Array.from(sentence.matchAll(found), ({ 0: worse, index }) => ({
        index,
        worse,
        better,
        reason,
      })),
    )
    .sort((a, b) => a.index - b.index || b.worse.length - a.worse.length)
  const parts: Part[] = []
  const reasons: string[] = []
  let end = 0
  for (const { index, worse, better, reason } of changes) {
    if (index < end) continue
    parts.push(sentence.slice(end, index), markup`<del>${worse}</del>`)
    if (better) parts.push(markup`<span style="color:red">${better}</span>`)
    const change = better ? `“${worse}”改为“${better}”` : `删去“${worse.trim()}”`
    reasons.push(`${change}：${reason}`)
    end = index + worse.length
  }
  if (!reasons.length) return undefined
  return {
    polished: markup`${[...parts, sentence.slice(end)]}`.text,
    explanation: `${reasons.join('；')}。（本地示例服务按词表修改）`,
  }
}
