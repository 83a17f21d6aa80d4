import type { Inquiry, Term } from './inquiry'
import type { PaperStatement } from './paperStatements'

/** So much of what a question names must come back in a sentence that answers it. */
const RELATED = 0.34
/** Beside the best answer, one that fits so much worse says nothing more. */
const COMPARABLE = 0.6

/** The statements that bear on a question, the best first, and the terms that none of them has. */
export function findStatements(inquiry: Inquiry, statements: PaperStatement[]) {
  const { terms, role, hint } = inquiry
  const weights = new Map(terms.map((term) => [term, rarityOf(term, statements)]))
  const whole = [...weights.values()].reduce((sum, weight) => sum + weight, 0)
  const ranked = statements
    .map((statement) => {
      const spoken = terms.map((term) => weights.get(term)! * presenceOf(term, statement))
      const share = spoken.reduce((sum, weight) => sum + weight, 0) / whole
      const isOfRole = !role || role === 'whole' || statement.role === role
      const isHinted = hint?.test(statement.text) ?? false
      const score = share * 10 + Number(isOfRole) * 2 + Number(isHinted) * 2 + statement.weight / 2
      return { statement, share, score }
    })
    .filter(({ share }) => share >= RELATED)
    .sort((one, other) => other.score - one.score)
  return {
    found: ranked
      .filter(({ score }) => score > ranked[0].score * COMPARABLE)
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
  pattern.test(text) ? 1 : pattern.test(heading) ? 0.6 : pattern.test(passage) ? 0.4 : 0
