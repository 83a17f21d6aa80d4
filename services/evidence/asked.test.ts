import { beforeAll, expect, it } from 'vitest'
import { sampleDatabase } from '../../tests/harness/sampleData'
import { makeSettings } from '../../tests/harness/settings'
import { Database } from '../frame/database'
import { readConversation } from '../question/conversation'
import { subjectOf } from './subject'
import { comparedIn } from './basis'
import { tellFates } from './fates'
import { focusOf, type Focus } from './focus'
import { isCourtesy, nothingFound, nothingFurther } from './nothingFound'
import { COMPREHENSIVE, subjectOfSource } from './sourceRecords'
import { SourceSearch } from './sourceSearch'

let search: SourceSearch
beforeAll(async () => {
  const db = new Database(sampleDatabase())
  search = new SourceSearch({ db, settings: (await makeSettings()).settings })
})

const limits = { repo: COMPREHENSIVE, types: [], from: '', to: '', count: 30 }

it('counts what there is on each thing alone, under the name that works have for it', () => {
  const told = nothingFound(readConversation(['怎样减少大模型胡编乱造？']), () => 7)
  expect(told).toContain('单独来看，有 7 条谈到大模型（按“大语言模型”）')
  const likened = nothingFound(readConversation(['小孩戴OK镜能控制近视吗？']), () => 7)
  expect(likened).not.toContain('谈到小孩')
})

/** Each line is a conversation, whose last question is answered. */
it.each<[conversation: string, ...things: RegExp[]]>([
  ['司美格鲁肽能减重吗？', /司美格鲁肽|semaglutide/i, /体重|body weight/i],
  ['Does tai chi help with motor symptoms?', /太极拳|tai chi/i, /运动症状|motor symptoms/i],
  ['用什么方法能让钙钛矿太阳能电池更稳定？', /钙钛矿|perovskite/i, /稳定|stability/i],
  [
    'How good are graph neural networks at predicting traffic flow?',
    /图神经|graph/i,
    /交通|traffic/i,
  ],
  ['农村电商到底有没有让农户收入变多', /电商|e-commerce/i, /农户收入|household income/i],
  ['吐鲁番出土文书里的养马业', /吐鲁番|Turpan/i, /养马|horse/i],
  ['癌症患者做有氧运动安全吗？', /癌|cancer/i, /有氧运动|aerobic/i],
  ['体育锻炼对青少年睡眠质量的影响 > 正念训练呢？', /正念|mindfulness/i, /睡眠|sleep/i],
  ['体育锻炼对青少年睡眠质量的影响 > 样本量一般多大？', /体育锻炼|exercise/i, /睡眠|sleep/i],
  ['翻转课堂对学业成绩的影响 > What are its limits?', /翻转|flipped/i, /成绩|performance/i],
  ['二甲双胍对体重的影响 > 老年患者呢？ > 那司美格鲁肽呢？', /老年|older/i, /司美|semaglutide/i],
  [
    '堆叠压力对锂枝晶生长的影响 > 和卤素掺杂相比呢？',
    /堆叠压力|卤素|stack|halide/i,
    /枝晶|dendrite/i,
  ],
  ['帕金森病人打太极拳能少摔跤吗？ > 晚上睡不好的也管用吗', /太极|tai chi/i, /睡眠障碍|sleep dis/i],
  [
    'Do mothers get back to work sooner if dad takes some time off? > what does it do to their pay?',
    /陪产假|paternity/i,
    /工资|wages/i,
  ],
  ['二甲双胍对体重的影响 > 量子纠错有哪些进展？', /量子|quantum/i],
  ['How does graph learning catch credit card fraud?', /图|graph/i, /欺诈|fraud/i],
  ['Does reading aloud build vocabulary?', /朗读|reading aloud/i, /词汇|vocabulary/i],
  ['How reliable are fibre optic sensors on bridges?', /光纤|fibre-optic/i, /桥|bridge|viaduct/i],
  ['长江里的塑料微粒是从哪儿来的？', /长江|Yangtze/i, /微塑料|microplastic/i],
  ['量子计算机出错了怎么纠正？ > 离子阱上也行吗？', /量子|quantum/i, /离子阱|trapped-ion/i],
  ['晚几年退休，老年人身体会变差吗？', /退休|retirement/i, /老年|ageing/i],
  ['O药能让肺癌病人多活多久？ > K药呢？', /帕博利珠单抗|pembrolizumab/i, /肺癌|lung cancer/i],
  [
    "I'm a urology trainee. How often do men leak urine after robotic surgery on the prostate?",
    /前列腺切除|prostatectomy/i,
    /尿控|continence/i,
  ],
  ['少吃盐能降血压吗？ > 老年人效果怎么样？', /盐|salt/i, /老年|older/i],
  ['阿尔茨海默病中的淀粉样蛋白沉积', /淀粉样蛋白沉积|amyloid deposition/i],
  ['中风之后多久开始康复训练最好', /脑卒中|stroke/i],
  ['肠道细菌跟胖有关系吗', /肠道菌群|gut microbiota/i, /肥胖|obese/i],
  ['二甲双胍对体重的影响 > 孕妇能用吗？ > 那老年人呢？', /二甲双胍|metformin/i, /老年|older/i],
  ['有氧运动能预防痴呆吗 > 那对抑郁呢？', /体育锻炼|有氧|exercise/i, /抑郁|depress/i],
  ['太极拳对帕金森病运动症状的影响 > 持续多久？', /太极拳|tai chi/i, /运动症状|motor symptoms/i],
  ['沙芬酰胺对异动症有效吗？ > What are the side effects?', /沙芬酰胺|safinamide/i],
  [
    'Does semaglutide slow kidney disease in people with type 2 diabetes?',
    /司美格鲁肽|semaglutide/i,
    /肾|kidney/i,
  ],
  ['司美格鲁肽对合并肥胖的糖尿病患者体重的影响', /肥胖|obesity/i, /体重|body weight/i],
  ['Do vaccines protect hospital staff against long COVID?', /长期症状|long-term symptoms/i],
  [
    'How does later sowing affect the protein content of winter wheat?',
    /播期|sowing/i,
    /蛋白质|protein/i,
  ],
])('finds what speaks of all things in “%s”', (conversation, ...things) => {
  const found = search.find(
    readConversation(conversation.split(' > ').toReversed()).aspects,
    limits,
  )
  expect(found.length).toBeGreaterThan(0)
  for (const source of found) {
    for (const thing of things) expect(subjectOfSource(source)).toMatch(thing)
  }
})

it.each([
  ['孕期补充维生素D对新生儿体重的影响', '孕期、维生素D与新生儿体重'],
  ['幽门螺杆菌根除能降低胃癌风险吗？', '幽门螺杆菌根除与胃癌'],
  ['长期使用质子泵抑制剂与骨折风险的关系', '质子泵抑制剂与骨折'],
  ['远程办公会不会影响员工的工作绩效', '远程办公与员工的工作绩效'],
  ['请帮我找一下关于科举制度与社会流动的文献', '科举制度与社会流动'],
  ['城市热岛是怎么让降雨变多的', '城市热岛与降雨'],
  ['如何给吉他换弦？', '吉他换弦'],
  ['延迟退休会不会挤掉年轻人的就业机会？', '延迟退休与年轻人的就业机会'],
  ['宋代的交子后来为什么贬值', '宋代的交子与贬值'],
  [
    'Does vitamin D supplementation in pregnancy affect birth weight?',
    'vitamin D supplementation, pregnancy, and birth weight',
  ],
  ['What is the evidence that dark matter exists?', 'dark matter'],
  ['Can honey bees recognise human faces?', 'honey bees and human faces'],
  ['体育锻炼对青少年睡眠质量的影响 > 成本高吗？', '体育锻炼、青少年睡眠质量与成本'],
  ['堆叠压力对锂枝晶生长的影响 > 和硅基负极相比呢？', '堆叠压力、锂枝晶生长与硅基负极'],
  ['二甲双胍对体重的影响 > 孕妇的情况如何？', '二甲双胍、体重与孕妇'],
  ['睡眠不足会影响青少年的学习成绩吗？ > 那对视力呢？', '视力'],
  ['绿色金融对企业创新的作用 > 对就业呢？', '绿色金融与就业'],
  ['Can yoga lower blood pressure in older adults? > And in pregnant women?', 'pregnant women'],
  ['幽门螺杆菌怎么根除？ > 会复发吗？', '幽门螺杆菌、根除与复发'],
  ['最低工资对就业的影响', '最低工资与就业'],
  ['太阳能电池对候鸟的影响', '太阳能电池与候鸟'],
  ['Are tattoos risky?', 'tattoos'],
  ['儿童语言发育迟缓', '儿童语言发育迟缓'],
  ['Does air pollution cause asthma?', 'air pollution and asthma'],
  ['司美格鲁肽对没有糖尿病的肥胖成人有没有获益？', '司美格鲁肽与无糖尿病的肥胖'],
  ['Does tai chi make older people drown?', 'drown'],
  ['Do wastewater plants breed mosquitoes?', 'wastewater plants and mosquitoes'],
  ['钠离子电池的循环寿命', '钠离子电池的循环寿命'],
  ['类风湿用托珠单抗有效吗？ > 那利妥昔单抗呢？', '利妥昔单抗'],
  ['托珠单抗对类风湿有效吗？ > 儿童能用吗？', '托珠单抗、类风湿与儿童'],
  ['Does reading aloud help bilingual children? > And adults?', 'adults'],
  ['睡眠质量会影响学业成绩吗？', '睡眠质量与学业成绩'],
  ['体育锻炼能降低患痴呆的风险吗 > 那对心血管疾病呢？', '体育锻炼与心血管疾病'],
  ['How does intermittent fasting affect cognition?', 'intermittent fasting and cognition'],
  ['孤独感对老年人认知功能的影响', '孤独感与老年人认知功能'],
  ['No-till farming and soil organic carbon', 'No-till farming and soil organic carbon'],
  ['Is cupping therapy effective for back pain?', 'cupping'],
  ['没有糖尿病的人吃二甲双胍能减肥吗', '无糖尿病'],
  // Pregnant women are excluded from its trials.
  ['Is sertraline safe in pregnancy?', 'sertraline and pregnancy'],
  ["semaglutide for Parkinson's motor symptoms", 'semaglutide'],
  ['Does aspirin prevent lung cancer?', 'aspirin'],
  ['Does exercise prevent dementia?', 'exercise and dementia'],
  ['中学生戴角膜塑形镜能延缓近视加深吗？', '中学生、角膜塑形镜与近视'],
])('says that there is nothing on what “%s” names', (conversation, things) => {
  const fates = readConversation(conversation.split(' > ').toReversed())
  expect(search.find(fates.aspects, limits)).toEqual([])
  const language = /\p{Script=Han}/u.test(things) ? 'zh' : 'en'
  expect(nothingFound(fates, () => 0, language)).toContain(things)
})

it.each([
  ['碳排放权交易对长三角企业绿色创新的影响', '碳排放权交易与绿色创新', '长三角企业'],
  [
    'Is esketamine effective for depression in patients with epilepsy?',
    '艾司氯胺酮与抑郁',
    'epilepsy',
  ],
  ['高湿度下钙钛矿太阳能电池的效率', '钙钛矿太阳能电池的光电转换效率', '湿度'],
  ['化疗患者服用二甲双胍对体重的影响', '二甲双胍与体重', '化疗'],
  [
    '江浙沪地区企业的数字化转型对全要素生产率的影响',
    '企业数字化转型与全要素生产率',
    '江浙沪地区企业',
  ],
  ['社区老年人使用互联网能减少孤独感吗', '60岁以上人群、互联网使用与孤独感', '社区'],
  [
    'Does a heat wave at flowering lower maize yield more than drought?',
    '花期高温胁迫、雨养玉米与籽粒产量',
    'drought',
  ],
  ['低碳水饮食能不能让刚查出糖尿病的人停药？', '低碳水化合物饮食与新诊断2型糖尿病患者', '停药'],
  ['经颅磁刺激对早期老年痴呆听力的作用', '经颅磁刺激与早期阿尔茨海默病患者', '听力'],
])('answers of “%s” what works treat, and names the rest', (question, subject, missing) => {
  const { found, answered } = search.findMost(readConversation([question]), limits)
  expect(found.length).toBeGreaterThan(0)
  expect(subjectOf(answered.aspects, 'zh')).toBe(subject)
  expect(tellFates(answered)).toMatch(new RegExp(`没有文献.*“${missing}”`))
})

it.each([
  '远程办公对离职意愿的影响',
  '唐代茶叶贸易对朝鲜半岛的影响',
  '孤独感对老年人认知功能的影响',
  '燕麦能让服用二甲双胍的糖尿病患者体重下降吗',
  '二甲双胍对体重的影响 > 孕妇的情况如何？',
])('answers nothing of “%s” from works on something else', (conversation) => {
  const understood = readConversation(conversation.split(' > ').toReversed())
  expect(search.findMost(understood, limits).found).toEqual([])
})

it.each<[Focus, ...string[]]>([
  [
    'results',
    '体育锻炼对青少年睡眠质量的影响',
    '低钠替代盐对高血压患者脑卒中风险的影响',
    '睡眠不足会让血压升高吗',
  ],
  [
    'limits',
    '这种药安全吗？',
    '已有研究有哪些局限和风险？',
    'What are the side effects?',
    '有没有什么不足',
  ],
  [
    'methods',
    '样本量一般多大？',
    '研究采用了什么设计，证据有多可靠？',
    'How were the studies designed?',
  ],
  ['background', '这一问题的背景和争论是什么？'],
])('knows that %s are asked for', (focus, ...questions) => {
  expect(questions.map(focusOf)).toEqual(questions.map(() => focus))
})

it.each([
  ['吃得太咸和高血压', '检索的是：咸、高血压'],
  ['Does exercise calm kids before an exam?', '没有按这些词筛选：exam。'],
  ['CRISPR治疗镰状细胞病小鼠的长期安全性', '没有文献同时谈到“镰状细胞病”'],
  ['放牧对青藏高原土壤微生物的影响', '没有文献同时谈到“青藏高原”'],
  ['Does peer feedback make online students finish their courses?', 'courses（按“课程完成率”）'],
  ['丝绸之路上的粟特商人都卖些什么？', '丝绸之路、粟特商人'],
  ['停用二甲双胍以后体重会反弹吗？', '问的是“停用二甲双胍”，文献考察的却是相反的“二甲双胍”'],
  ['Is grazing good for the soil of alpine meadows?', '文献考察的却是相反的“围封禁牧”'],
  [
    'Does removing sheep from a steppe bring back wild flowers?',
    '检索的是：sheep（按“围封禁牧”）、steppe、wild flowers（按“植物物种丰富度”）。',
  ],
  [
    'Do mothers in Japan get back to work sooner if the father takes time off after the birth?',
    '没有文献同时谈到“Japan”，',
  ],
  ['村里人在网上卖土特产，能把年轻人吸引回来吗？', '没有文献同时谈到“土特产”、“年轻人”，'],
  [
    'Do first-year students sleep worse when they spend the evening on social apps?',
    '没有文献同时谈到“first-year students”',
  ],
  ['刚生完孩子，在网上做心理咨询有用吗？', '网上做心理咨询（按“互联网心理治疗”）。'],
  ['塑料薄膜会不会害得湖里的鱼长不大？', '没有按这些词筛选：湖里。'],
  ['明清的时候徽州人是怎么靠卖盐发家的？', '徽州人、盐。'],
  ['长新冠病人嗅觉多久能恢复', '长新冠（按“长期症状”）、嗅觉（按“长期症状”）'],
  [
    '草场围起来不让牛羊吃草，土壤里的碳会增加吗？',
    '牛羊（按“围封禁牧”）、土壤里的碳（按“土壤碳”）。没有按这些词筛选：草。',
  ],
  [
    '请比较开花期高温、灌水不足和臭氧污染对冬小麦产量的影响。',
    '检索的是：开花期高温（按“花期高温胁迫”）、灌水（按“亏缺灌溉”）、冬小麦、产量。没有文献同时谈到“臭氧污染”，',
  ],
  [
    'Does switching to low-sodium salt bring down blood pressure in people living in the countryside?',
    'countryside（按“农村高血压患者”）。',
  ],
  [
    '强化学习在机械臂抓取、无人机编队和水下机器人控制上，各自效果怎么样？',
    '没有文献同时谈到“水下”，',
  ],
])('tells what became of all that “%s” names', (question, fate) => {
  expect(tellFates(search.findMost(readConversation([question]), limits).answered)).toContain(fate)
})

it('speaks of no opposite where the question names what works look at as well', () => {
  const asked = 'Does swapping ordinary salt for the low-sodium kind help with high blood pressure?'
  const told = tellFates(search.findMost(readConversation([asked]), limits).answered)
  expect(told).toContain('low-sodium（按“低钠替代盐”）')
  expect(told).not.toContain('相反')
})

it.each([
  [
    '二甲双胍对体重的影响 > 那司美格鲁肽呢？ > 与司美格鲁肽相比哪个更好？',
    ['二甲双胍', '司美格鲁肽'],
  ],
  ['脑深部电刺激对冻结步态的作用 > 太极拳呢？ > 两者哪个更安全？', ['脑深部电刺激', '太极拳训练']],
  ['围封禁牧和刈割对土壤有机碳的影响', ['围封禁牧', '刈割']],
  ['钙钛矿电池掺铯后效率和寿命有什么变化？', ['光电转换效率', '运行稳定性']],
  ['睡眠质量会影响学业成绩吗？', []],
])('knows what “%s” compares', (conversation, compared) => {
  const { aspects } = readConversation(conversation.split(' > ').toReversed())
  expect(comparedIn(aspects, []).map(({ name }) => name)).toEqual(compared)
})

it.each([
  ['远程办公对离职意愿的影响 > 机制是什么？', '“机制是什么？”也无从回答'],
  ['吃素对类风湿的疼痛有帮助吗？ > 那鱼油呢？ > 要吃多久才见效？', '鱼油的文献'],
  ['延迟退休对孤独感的影响 > 对年轻人找工作有影响吗？', '没有找到同时谈到“年轻人'],
  ['翻转课堂对学业成绩的影响 > 那小学生呢？', '没有找到同时谈到“小学生”的文献'],
])('says in new words that “%s” leads nowhere', (conversation, told) => {
  const [question, ...earlier] = conversation.split(' > ').toReversed()
  const understood = readConversation([question, ...earlier])
  expect(nothingFurther(question, understood, () => 0)).toContain(told)
})

it('searches nothing for somebody who is only polite', () => {
  expect(['谢谢！', '好的，明白了', 'Thank you very much!'].map(isCourtesy)).toEqual([
    true,
    true,
    true,
  ])
  expect(['好的，那副作用呢？', 'Thanks. And the side effects?'].map(isCourtesy)).toEqual([
    false,
    false,
  ])
})
