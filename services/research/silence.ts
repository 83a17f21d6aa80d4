import { unheardIn, writtenOf } from '../evidence/fates'
import { fatesIn } from '../question/aspects'
import type { Dossier } from './dossier'

const reasons = {
  zh: (names: string) => `没有文献直接谈到${names}`,
  en: (names: string) => `no work speaks of ${names}`,
}

/** Nothing is certain where the question names what no work speaks of. */
export function doubtWhatIsUnheard({ question, claims, scope }: Dossier): void {
  const unheard = unheardIn(fatesIn(question)).map(writtenOf)
  if (!unheard.length) return
  const downgradeReason = reasons[scope.reportLang](unheard.map((name) => `“${name}”`).join('、'))
  for (const claim of claims) Object.assign(claim, { certainty: '低', downgradeReason })
}
