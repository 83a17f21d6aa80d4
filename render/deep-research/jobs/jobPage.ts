import type { RouteLocationNamedRaw } from 'vue-router'
import type { DeepResearchJob } from '../job'

/** Where a job is opened: at its plan while that waits for the user, else at its work. */
export const pageOf = ({ jobNo, status }: DeepResearchJob): RouteLocationNamedRaw => ({
  name: status === 'WAITING_CONFIRM' ? 'deep-research-plan' : 'deep-research-workspace',
  params: { jobNo },
})
