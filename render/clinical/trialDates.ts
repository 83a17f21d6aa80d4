export type MilestoneStatus = '已完成' | '进行中' | '计划中'

/** How a milestone stands today. What ends with the milestone is going on until then. */
export function statusOf(date: string, isEnd = false): MilestoneStatus {
  const time = readDate(date)
  const now = Date.now()
  if (time < now) return '已完成'
  return isEnd && time > now ? '进行中' : '计划中'
}

/** The engine finds a date in almost any text; one without a year is none. */
const readDate = (text: string): number => (/\d{4}/.test(text) ? Date.parse(text) : NaN)
