import { dateFormat } from '../../core/text/dateFormat'
import {
  getBrainStormDocAuthors,
  getBrainStormDocEntryType,
  getBrainStormDocExt,
  getBrainStormDocSource,
  type BrainStormRerankItem,
} from '../sourceDocument'
import { createEmptyEntry, type Entry } from '../entry'
import { joinTrialCriteria } from './recordValues'

/** The labels that begin the lines of a trial's summary. */
const TRIAL_SUMMARY_LABELS = [
  '摘要',
  '适应症',
  '资金来源',
  '试验分期',
  '入组标准',
  '排除标准',
  '主要终点指标',
  '次要终点指标',
  '其他终点指标',
  '试验状态',
  '试验设计',
  '牵头单位',
  '参与机构',
  '样本量',
] as const

type TrialSummary = Partial<Record<(typeof TRIAL_SUMMARY_LABELS)[number], string>>

export function brainStormRerankItemToEntry(item: BrainStormRerankItem): Entry {
  const date = item.publish_time ? dateFormat(new Date(item.publish_time * 1000), 'YYYY-MM-DD') : ''
  const entry: Entry = {
    ...createEmptyEntry(),
    type: getBrainStormDocEntryType(item),
    title: item.title ?? '',
    url: item.url ?? '',
    abstract: item.summary ?? '',
    source: getBrainStormDocSource(item),
    author: getBrainStormDocAuthors(item),
    date_published: date,
  }
  const ext = getBrainStormDocExt(item)
  if (entry.type === 'Journal Article') {
    entry.doi = ext.doi || ''
    entry.issue = String(ext.issue || '')
    entry.page_range = String(ext.pages || '')
    entry.volume = String(ext.volume || '')
    entry.date_published = date || String(ext.pub_year || '')
  }
  if (entry.type === 'Clinical Trial') {
    entry.date_registered = date
    entry.trial_id = ext.trial_id || ''
    fillFromTrialSummary(entry, parseClinicalTrialSummary(item.summary))
  }
  return entry
}

function fillFromTrialSummary(entry: Entry, summary: TrialSummary) {
  entry.abstract = summary.摘要 || entry.abstract
  entry.conditions = summary.适应症 || ''
  entry.funder = summary.资金来源 || ''
  entry.phase = summary.试验分期 || ''
  entry.status = summary.试验状态 || ''
  entry.study_design = summary.试验设计 || ''
  entry.eligibility_criteria = joinTrialCriteria(summary.入组标准 || '', summary.排除标准 || '')
}

/** Takes the rest of each labelled line; a label may stand there without a value. */
export function parseClinicalTrialSummary(text: string | null | undefined): TrialSummary {
  const summary: TrialSummary = {}
  for (const label of TRIAL_SUMMARY_LABELS) {
    const line = new RegExp(`(?:^|[\\r\\n])\\s*${label}[:：](.*)`).exec(text ?? '')
    if (line) summary[label] = line[1].trim()
  }
  return summary
}
