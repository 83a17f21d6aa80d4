const NOTICE =
  '> 本回答由本地示例服务按固定规则从示例文献拼合而成，没有使用语言模型；文献与数字均为虚构示例。'

/** The title stays in the first line, where the program looks for it. */
export function withNotice(content: string): string {
  const [first, ...rest] = content.split('\n')
  return first.startsWith('# ')
    ? [first, '', NOTICE, ...rest].join('\n')
    : `${NOTICE}\n\n${content}`
}
