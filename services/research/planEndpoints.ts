import { Failure, success } from '../frame/answer'
import { textOf } from '../frame/fields'
import { languageOf } from '../writer-ai/sentences'
import { requirementFor } from './requirements'
import { confirmPlan, readSubQuestions } from './plan'
import type { Research } from './research'
import { readScope } from './scope'

/** The plan of a job: what the service proposes, and what the user makes of it. */
export function addPlanEndpoints({ jobRoute, change, jobs }: Research): void {
  jobRoute('GET', '/plan', (job) => {
    const { plan } = jobs.dossier(job.id)
    // This code alone says that the page should ask again.
    if (!plan) throw new Failure(404, '研究计划尚未生成')
    return success(plan)
  })

  jobRoute('POST', '/plan/confirm', async ({ id }, call) => {
    const fields = await call.fields()
    const scope = readScope(fields.scope)
    const subQuestions = readSubQuestions(fields.subQuestions)
    if (!scope.languages.length) throw new Failure(1507, '至少选一种文献语言')
    if (!subQuestions.length) throw new Failure(1508, '至少需要一个子问题')
    // The body took its time: somebody else may have confirmed or cancelled meanwhile.
    const job = jobs.byId(id)
    if (job?.status !== 'WAITING_CONFIRM') throw new Failure(1509, '研究计划不再等待确认')
    return change(job, () => {
      const dossier = jobs.dossier(id)
      confirmPlan(dossier, scope, subQuestions)
      jobs.keepDossier(id, dossier)
      jobs.change(id, { status: 'QUEUED' })
    })
  })

  jobRoute('POST', '/plan/suggest-requirement', async (_job, call) => {
    const title = textOf((await call.fields()).title).trim()
    return success({ evidenceRequirement: requirementFor(title, languageOf(title)) })
  })
}
