import type { Aspect } from './aspects'
import type { Asked } from './asked'
import { speakingOfAll } from './citedText'
import type { ReadSource } from './readSources'
import { subjectOfSource } from './sourceRecords'
import { listed } from './wording'

/** What the sources are, and whether they treat together what the question compares. */
export function basisOf({ aspects, subject, sources }: Asked, studies: ReadSource[]): string {
  const found = `检索到 ${sources.length} 条资料`
  if (!studies.length) return `${found}，都是试验注册信息或科普文章，没有已发表的研究结果。`
  const compared = comparedIn(aspects, studies)
  const things = compared.map(({ aspect }) => aspect)
  if (compared.length > 1 && !speakingOfAll(studies, things).length) {
    const names = listed(
      compared.map(({ name }) => name),
      'zh',
    )
    return `${found}，没有一篇文献把${names}直接放在一起比较，只能分别来看。`
  }
  return `${found}，其中 ${studies.length} 篇文献考察了${subject}。`
}

/** Where a question names several approaches or settings, the works on each of them. */
export function comparedIn(aspects: Aspect[], studies: ReadSource[]) {
  for (const part of ['approach', 'setting'] as const) {
    const groups = aspects
      .filter((aspect) => aspect.part === part)
      .map((aspect) => ({
        aspect,
        name: aspect.text[1],
        sources: studies.filter(({ source }) => aspect.pattern.test(subjectOfSource(source))),
      }))
    if (groups.length > 1) return groups
  }
  return []
}
