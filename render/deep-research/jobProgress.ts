import type { EvidenceGroup, JobActivity, JobKpi, JobMatrix } from './job'

export const PHASES = [
  '问题分析',
  '研究规划',
  '检索策略',
  '全文获取',
  '证据抽取',
  '证据审查',
  '综合推理',
  '报告写作',
  '独立核验',
]

/** How many works the searches for a sub-question brought, and how many were left after each step. */
export interface LiteratureFunnel {
  /** Empty for all of them together. */
  sub_question: string
  identified: number
  funnel: { channels?: unknown[]; fused?: number; reranked?: number; fulltext?: number }
  obtained: number
}

/** Between the conclusions and the report the user may stop the work to look at the evidence. */
export interface WriteGate {
  state: '' | 'countdown' | 'hold'
  /** When the writing begins by itself, in milliseconds since 1970; 0 unless counting down. */
  deadline: number
}

/**
 * What is known of a job's work. Pages see what has changed by its identity, so whatever changes is
 * replaced. Only what gets long grows in place: activities, the pieces of the report, and the cells of a
 * group, which is replaced itself.
 */
export interface JobProgress {
  /** The furthest of `PHASES`; -1 before the first. */
  phaseIndex: number
  phaseName: string
  funnels: LiteratureFunnel[]
  kpi: JobKpi
  /** By id, the oldest first. */
  activities: Map<JobActivity['id'], JobActivity>
  groups: EvidenceGroup[]
  /** What is written of the report, by the place where it belongs. */
  reportPieces: Map<number, string>
  isReportReady: boolean
  writeGate: WriteGate
}

export const NO_GATE: WriteGate = { state: '', deadline: 0 }

export const newProgress = (): JobProgress => ({
  phaseIndex: -1,
  phaseName: '',
  funnels: [],
  kpi: {},
  activities: new Map(),
  groups: [],
  reportPieces: new Map(),
  isReportReady: false,
  writeGate: NO_GATE,
})

/** Nothing leads back to an earlier phase. */
export function reachPhase(progress: JobProgress, index: number, name: string): void {
  if (index < progress.phaseIndex) return
  progress.phaseIndex = index
  progress.phaseName = name
}

/** What the service has kept of a finished job, in the place of what its events have told. */
export function takeMatrix(progress: JobProgress, { groups, summary }: JobMatrix): void {
  progress.groups = (groups ?? []).map(withLists)
  if (!summary) return
  progress.kpi = { ...progress.kpi, ...summary }
  if (progress.funnels.length) return
  const { identified = 0, fused = 0, reranked = 0, obtained = 0 } = summary
  progress.funnels = [{ sub_question: '', identified, funnel: { fused, reranked }, obtained }]
}

/** Where nothing was found, the service may leave a list out. */
const withLists = (group: EvidenceGroup): EvidenceGroup => ({
  ...group,
  cells: (group.cells ?? []).map((cell) => ({ ...cell, excerpts: cell.excerpts ?? [] })),
})

/** The pieces may have come in any order. */
export const writtenReport = ({ reportPieces }: JobProgress): string =>
  [...reportPieces]
    .sort(([one], [other]) => one - other)
    .map(([, text]) => text)
    .join('')
