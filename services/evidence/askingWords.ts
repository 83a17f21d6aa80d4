/**
 * Words by which people ask, in Chinese and English. What is left of a question without them are the things
 * that it names. A word that belongs to a single field has no place here.
 */

/** Words that say nothing in any text. */
const EMPTY = `
的 得 之 所 在 于 中 里 内 上 下 间 从 到 向 由 自 以 用 把 被 将 让 使 给 为 对 对于 关于 至于 有关 针对 基于 通过 根据 按照 随着 作为 用于
和 与 及 以及 或 或者 还是 并 并且 而 而且 但 但是 因为 所以 如果 虽然 除了 等 等等 其 其他 其它 其中 之间 之后 之前 期间 同时 时 后 前 来 去
是 有 不 没 无 非 未 能 会 可 可以 应 应该 需 需要 要 了 着 过 也 都 还 又 再 就 才 只 很 太 更 最 较 比 跟 同 这 那 该 此 它 它们 他们 我 你 您 我们 越 吗 呢 吧 啊
什么 为什么 如何 怎样 怎么 哪些 哪个 多少 是否 能否 研究 影响 作用 关系 分析 方法 问题 进展 应用 发生 提高 提升
a an the this that these those of in on at by for from to into with within without between among during after before over under about and or but as than
it its they them their there here i me my we us our you your he she his her am are is was were be been being do does did done not no nor so if then
how why what which when where who whom whose study research effect influence impact role development condition application analysis use
`

/** Words that say how one asks, or what one wishes to know of a thing, and name none themselves. */
const ASKING = `
什么样 为何 何以 何时 何处 何种 有何 怎么样 怎么办 哪 哪种 哪类 哪里 哪一 谁 几 几个 几种 多大 多长 多久 多高 多远 多快 可否 有否 能不能 会不会 可不可以 该不该 是不是 要不要 好不好
到底 究竟 难道 真的 确实 一定 可能 必须 必要 能够 必然 请 请问 请教 帮 帮忙 查找 查询 找 找到 寻找 检索 搜索 推荐 介绍 列出 列举 给出 提供 告诉 解释 总结 概括 归纳 梳理
谈谈 看看 说 讲 看 想 想要 了解 知道 觉得 认为 看待 评价 评估 判断 选 选择 谢谢 感谢 多谢 你好 您好 明白 继续 详细 具体 简单 简要 一下 回答 做 中文 英文
研究者 学者 作者 论文 文献 文章 资料 稿件 报告 报道 综述 学界 学术界 证据 依据 数据 结果 结论 发现 发表 表明 显示 证明 证实 说明 指出 提到 反映 反映出 讨论 看法 观点 领域 方面 角度 层面 视角 主题
自己 承认 本文 文中 原文 全文 这项 本研究 一共 总共 大约 大概 章节 含量 每 个 张 块 位 名 篇 项 两 在内 分别 来自 花 花费 写 是用 很大 很小 很多 很少
内容 部分 情况 情形 状况 事情 事件 东西 背景 目的 意义 重要 重要性 争论 争议 共识 最新 最近 近年 近来 目前 当前 现在 如今 现有 已有 已经 尚未 至今 未来 以来 现状 趋势 前沿 热点 方向 发展
长期 短期 持续 一般 通常 往往 常见 常用 常规 传统 普通 单纯 主要 关键 核心 最好 最佳 最大 最小 最多 最高 最低 整体 总体 平均 新 旧 起到 效果 成效 效应 效用 效力 功效 疗效 有效 有效性 有用
有助 靠谱 难点 重点 阶段 有益 有害 有利 无效 益处 好处 坏处 利弊 优点 缺点 优势 劣势 优劣 获益 收益 价值 贡献 意味着 带来 产生 发挥 受到 受 关联 相关 相关性 联系 一致 差异 差别 差距 区别 不同 异同 相同 比较 对比 相比 比起
相对 相对于 优于 不如 高于 低于 更好 更高 更低 更多 更少 更大 更强 更快 更慢 因素 因子 原因 机制 机理 原理 途径 路径 条件 前提 方式 方案 办法 手段 措施 策略 技术 做法 步骤 过程
实现 解决 应对 处理 使用 利用 采用 采取 用到 适用 适合 合适 恰当 可行 可行性 进行 开展 实施 达到 得到 取得 获得 存在 出现 形成 成为 变成 属于 包括 涉及 参与 加入 进入 支持 替代 代替 取代 依靠 靠 结合
联合 辅助 升高 上升 增加 增强 增长 增进 增多 加强 加快 加速 加重 加剧 促进 推动 改善 改进 改变 优化 变化 转变 降低 减少 减轻 减缓 减弱 减小 下降 削弱 延缓 延长 缩短 缓解 抑制 抑制作用 控制 防止
预防 避免 阻止 导致 引起 引发 诱发 造成 决定 取决于 调节 调控 保护 保障 诊断 维持 恢复 损害 预测 一样 同样 反面 正面 负面 帮助 快速 检测 识别 药物 药 提前 准 好地 更好地 有效地 吃 喝 服用 打 戴 加 涨 跌 治 护 练 休 完 换成 再说 身体 认定 检查 变 变得 变多 变少 变好 变差 程度 幅度 水平 能力 性能 效率 准确 准确性 准确度 精度 数量 较少 较多 大量 数值 比例 大小 范围 显著 明显 可靠 可靠性 稳健
样本 样本量 设计 特点 特征 性质 规律 类型 种类 对象 人群 患者 病人 学生 人 人们 人员 成人 群体 个体 者 地方 时间 时候 时期 年 年来 近 三年 五年 十年 次 天 周 每天 每周 岁 以上 以下 左右 超过 一个 一种 一些 这个 这种 这些 这样
这一 那么 那个 那些 那种 各种 各类 来说 而言 来看 局限 局限性 不足 不足之处 风险 安全 安全性 副作用 不良反应 不良 危害 隐患 缺陷 代价 质量 治疗 干预 疾病 发病 率 随机 对照 试验 实验 实证 双盲 队列 回顾性 前瞻性 多中心
whether can could may might must shall should will would has have had need any some many much more most less least few fewer several all both each every either other another such only also even just very too same
different long short term now recent recently current currently latest new still yet already often usually generally typically please tell give show shown list find found search look want know think explain summarise summarize
describe discuss compare comparison versus vs recommend thank hello hi ok okay answer question say said name mention acknowledge admit write wrote written paper article sentence section chapter last instead experiment count below above outside himself themselves agree believe lack run conduct carry perform main major key mean average evaluate evaluation happen test take took taken part literature review researcher author evidence data result conclusion report publication
publish finding suggest indicate prove proof work topic field area aspect state debate background known open issue problem thing case affect effective effectiveness efficacy benefit harm harmful useful advantage disadvantage
value help using exist detect prolong extend shorten worsen cure avoid predict forecast make let get go come cause lead change improve increase reduce decrease lower raise rise fall grow promote prevent protect enhance boost slow speed delay ease alleviate relieve inhibit suppress control determine
depend concern relation relationship relate link association associated connection correlate correlation difference differ better best worse worst good bad high higher highest low lowest large larger big small smaller great greater well
diagnosis diagnose one two three four five learn save lose drug against actually really respond replace safe safer safely strong stronger weak fast faster reliable reliability significant significantly accurate accuracy precision efficiency performance possible likely important factor reason mechanism way approach technique strategy solution measure design sample size level degree
amount number rate time year type kind feature characteristic example apply adult patient student people person participant individual group population treat treatment therapy intervention risk limit limitation safety side adverse quality outcome
randomised randomized controlled trial cohort prospective retrospective multicentre systematic meta-analysis
`

/** Such words ask how much of a thing there is. Before a noun they are a part of its name. */
const MEASURING = '多 少 大 小 高 低 好 差 快 慢 长 短 早 晚 强 弱 贵'

const setOf = (words: string) => new Set(words.trim().split(/\s+/))
const empty = setOf(EMPTY)
const asking = setOf(EMPTY + ASKING)
const measuring = setOf(MEASURING)

/** By such words a question leans on the one before it. */
export const LEANING =
  /^(?:那|和|与|跟|同|换|还有|而|如果|and\b|what about|how about)|呢[\s？?]*$|相比|它|他们|\b(?:it|its|they|their|them)\b/i

/** A word with its place in the text. */
export interface PlacedWord {
  text: string
  start: number
  end: number
}

/** The things that a question names, word by word: what is left without the words by which it asks. */
export const wordsNamedIn = (question: string): PlacedWord[] => wordsOf(question, asking)

/** The words of a text that say anything, unless there are none but the others. */
export function tellingWordsIn(text: string): PlacedWord[] {
  const words = wordsOf(text, empty)
  return words.length ? words : wordsOf(text, new Set())
}

/** Joins words of a text that are one together: `isOne` is asked for them and for what stands between. */
export function joinWords(
  words: PlacedWord[],
  text: string,
  isOne: (whole: string, between: string) => boolean,
): PlacedWord[] {
  const joined: PlacedWord[] = []
  for (const word of words) {
    const last = joined.at(-1)
    const whole = text.slice(last?.start, word.end)
    if (last && isOne(whole, text.slice(last.end, word.start))) {
      joined[joined.length - 1] = { text: whole, start: last.start, end: word.end }
    } else joined.push(word)
  }
  return joined
}

const segmenter = new Intl.Segmenter('zh', { granularity: 'word' })
/** "COVID-19" and "Alzheimer's" are one word. The dictionary leaves 的 at the end of others, and cuts 在线, 中世纪, 最低工资 and 耐药. */
const WHOLE =
  /(的|在线|中世纪|最低工资|耐药|(?:[^\P{L}\p{Script=Han}]|\p{N})+(?:[-–'’.](?:[^\P{L}\p{Script=Han}]|\p{N})+)*)/u
/** Behind a word by which people ask they make the name of a thing: 抑制剂, 影响力. */
const ENDINGS = /^[剂器物性力量员子]$/
/** Into so many pieces the dictionary cuts words by which people ask: 怎么|样, 起|到|了. */
const PIECES = [4, 3, 2, 1]

function wordsOf(text: string, leftOut: Set<string>): PlacedWord[] {
  const pieces = text
    .split(WHOLE)
    .flatMap((part, index) =>
      index % 2 ? [part] : Array.from(segmenter.segment(part), ({ segment }) => segment),
    )
  const starts = [0]
  for (const piece of pieces) starts.push(starts.at(-1)! + piece.length)
  const isLeftOut = (from: number, to: number) =>
    !ENDINGS.test(pieces[to]) &&
    isListed(text.slice(starts[from], starts[to]).toLowerCase(), leftOut)
  // One letter for each piece, so that patterns can tell which of them are a word together.
  let kinds = ''
  while (kinds.length < pieces.length) {
    const at = kinds.length
    const length = PIECES.find((count) => at + count <= pieces.length && isLeftOut(at, at + count))
    kinds += length ? '-'.repeat(length) : kindOf(pieces[at])
  }
  return [...kinds.replace(/m(?![smw])/g, '-').matchAll(/[sm]{2,}|[sm]?w(?: ?s(?!s))?|s/g)]
    .map(({ 0: { length }, index }) => {
      const [start, end] = [starts[index], starts[index + length]]
      return { text: text.slice(start, end), start, end }
    })
    .filter((word) => !/^[a-z]$/i.test(word.text))
}

function kindOf(piece: string): string {
  if (measuring.has(piece)) return 'm'
  if (!/\p{L}/u.test(piece)) return piece === ' ' ? ' ' : '-'
  return piece.length > 1 ? 'w' : 's'
}

/**
 * A word as it may stand in the list: "improves", "affected" and "long-term" are there as others. The dictionary
 * joins some that stand there by themselves: 涨了, 上有.
 */
const isListed = (word: string, list: Set<string>): boolean =>
  list.has(word) ||
  (word.includes('-') && word.split('-').every((part) => isListed(part, list))) ||
  (/^\p{Script=Han}{1,2}[了着过有]$/u.test(word) && list.has(word.slice(0, -1))) ||
  (/^[a-z]{4,}$/.test(word) &&
    ['', 'e', 'y'].some((end) =>
      list.has(word.replace(/(?<=...)(?:ie[sd]|e?s|e?d|ing)$/, '') + end),
    ))
