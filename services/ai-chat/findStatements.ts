import type { Inquiry } from './inquiry'
import type { PaperStatement } from './paperStatements'
import type { Term } from './terms'

/** So much of what a question names must come back in a sentence that answers it. */
const RELATED = 0.4
/** Beside the best answer, one that fits so much worse says nothing more. */
const COMPARABLE = 0.6

/** The statements that bear on a question, the best first, and the terms that none of them has. */
export function findStatements(
  { terms, role, hint }: Pick<Inquiry, 'terms' | 'role' | 'hint'>,
  statements: PaperStatement[],
  related = RELATED,
) {
  const weights = new Map(terms.map((term) => [term, rarityOf(term, statements)]))
  const whole = [...weights.values()].reduce((sum, weight) => sum + weight, 0)
  const ranked = statements
    .map((statement) => {
      const spoken = terms.map((term) => weights.get(term)! * presenceOf(term, statement))
      const share = spoken.reduce((sum, weight) => sum + weight, 0) / whole
      const isOfRole = !role || role === 'whole' || statement.role === role
      const score = share * 10 + Number(isOfRole) * 2 + statement.weight / 2
      return { statement, share, score }
    })
    .filter(({ share }) => share >= related)
    .sort((one, other) => other.score - one.score)
  const isHinted = ({ text }: PaperStatement) => hint?.test(text) ?? false
  const most = Math.max(0, ...ranked.flatMap((one) => (isHinted(one.statement) ? one.share : [])))
  // The right kind of sentence may still speak of less than another one.
  const best = ranked.filter(({ statement, share }) => isHinted(statement) || share > most)
  return {
    found: best
      .filter(({ score }) => score > best[0].score * COMPARABLE)
      .map(({ statement }) => statement),
    unknown: terms.filter((term) => !weights.get(term)),
  }
}

/** The rarer in the papers, the more a term says; 0 when none of them has it. */
function rarityOf({ pattern }: Term, statements: PaperStatement[]): number {
  const speaking = statements.filter(({ text, heading }) => pattern.test(`${text}\n${heading}`))
  return speaking.length ? Math.log(1 + statements.length / speaking.length) : 0
}

const presenceOf = ({ pattern }: Term, { text, heading, passage }: PaperStatement): number =>
  pattern.test(text) ? 1 : pattern.test(heading) ? 0.6 : pattern.test(passage) ? 0.3 : 0
