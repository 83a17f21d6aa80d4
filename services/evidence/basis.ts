import type { Aspect } from '../question/aspects'
import { demandsOf } from '../question/demands'
import type { Asked } from './asked'
import type { ReadSource } from './readSources'
import { subjectOfSource } from './sourceRecords'
import { treats } from './treated'
import { listed } from './wording'

/** What the sources are, and whether they treat together what the question compares. */
export function basisOf({ aspects, subject, sources }: Asked, studies: ReadSource[]): string {
  const found = `检索到 ${sources.length} 条资料`
  if (!studies.length) return `${found}，都是试验注册信息或科普文章，没有已发表的研究结果。`
  const compared = comparedIn(aspects, studies)
  const isTogether = (study: ReadSource) => compared.every((group) => group.sources.includes(study))
  if (compared.length && !studies.some(isTogether)) {
    const names = listed(
      compared.map(({ name }) => name),
      'zh',
    )
    return `${found}，没有一篇文献同时考察${names}，只能分别来看。`
  }
  return `${found}，其中 ${studies.length} 篇文献考察了${subject}。`
}

/** Where a question names several things to choose from, the works on each of them. */
export function comparedIn(aspects: Aspect[], studies: ReadSource[]) {
  const compared = demandsOf(aspects).find((demand) => demand.length > 1) ?? []
  return compared.map((aspect) => ({
    aspect,
    name: aspect.text[1],
    sources: studies.filter(({ source }) => treats(subjectOfSource(source), aspect)),
  }))
}
