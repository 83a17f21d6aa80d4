import type { Topic } from './topic'

export const societyTopics: Topic[] = [
  {
    id: 'digital-economy',
    discipline: 'economy',
    kind: 'society',
    name: ['the digital economy', '数字经济'],
    keywords: [
      ['digital economy', '数字经济'],
      ['digital finance', '数字金融'],
      ['firm productivity', '企业生产率'],
      ['innovation', '创新'],
    ],
    subjects: [
      ['household consumption', '居民消费'],
      ['total factor productivity', '全要素生产率'],
      ['the urban–rural income gap', '城乡收入差距'],
      ['employment in small firms', '小微企业就业'],
      ['regional innovation', '区域创新'],
    ],
    approaches: [
      ['digital inclusive finance', '数字普惠金融'],
      ['the digital transformation of firms', '企业数字化转型'],
      ['broadband expansion', '宽带网络建设'],
      ['platform competition', '平台竞争'],
      ['open government data', '政府数据开放'],
    ],
    settings: [
      ['Chinese prefecture-level cities', '中国地级市'],
      ['listed manufacturing firms', '制造业上市公司'],
      ['counties in western China', '西部地区县域'],
    ],
    effects: ['++-++', '++-++', '++-++', '++-++', '++-++'],
    background: [
      [
        'The digital economy has changed who can borrow, sell and find work.',
        '数字经济改变了谁能够获得贷款、参与销售和找到工作。',
      ],
      [
        'Whether digital technology raises productivity or only moves market shares is still disputed.',
        '数字技术究竟提高了生产率，还是仅仅改变了市场份额，仍有争论。',
      ],
    ],
    methods: [
      [
        'A staggered difference-in-differences design covers {n} units over eleven years.',
        '采用多期双重差分法，样本覆盖十一年间的{n}个单位。',
      ],
      [
        'The distance to the nearest backbone node serves as an instrument.',
        '以到最近骨干网节点的距离作为工具变量。',
      ],
    ],
    findings: [
      ['{p}% of the effect appeared within the first year', '{p}%的效应在第一年内显现'],
      ['young firms gained {x} times as much as old ones', '新企业的收益为老企业的{x}倍'],
      ['the gain came mainly from cheaper credit', '收益主要来自融资成本下降'],
      ['places with better schooling profited most', '教育水平较高的地区受益最大'],
    ],
  },
  {
    id: 'carbon-policy',
    discipline: 'economy',
    since: 2015,
    kind: 'society',
    name: ['carbon neutrality policy', '碳中和政策'],
    keywords: [
      ['carbon neutrality', '碳中和'],
      ['emissions trading', '碳排放权交易'],
      ['energy transition', '能源转型'],
      ['green finance', '绿色金融'],
    ],
    subjects: [
      ['the energy mix', '能源结构'],
      ['industrial carbon emissions', '工业碳排放'],
      ['green innovation', '绿色创新'],
      ['electricity prices', '电力价格'],
      ['investment in renewable energy', '可再生能源投资'],
    ],
    approaches: [
      ['emissions trading', '碳排放权交易'],
      ['carbon neutrality policy', '碳中和政策'],
      ['green credit', '绿色信贷'],
      ['environmental regulation', '环境规制'],
      ['feed-in tariffs', '上网电价补贴'],
    ],
    settings: [
      ['pilot provinces in China', '中国试点省份'],
      ['energy-intensive industries', '高耗能行业'],
      ['the power sector', '电力行业'],
    ],
    effects: ['+-+++', '+-+++', '+-+-+', '+-+++', '+-+++'],
    background: [
      [
        'Many countries have promised carbon neutrality without having priced the way there.',
        '许多国家承诺实现碳中和，却尚未测算实现路径的成本。',
      ],
      [
        'A carbon price works only if firms expect it to last.',
        '只有当企业预期碳价会长期存在时，碳定价才能奏效。',
      ],
    ],
    methods: [
      [
        'Plant-level data from {n} firms were matched to regional energy statistics.',
        '将{n}家企业的工厂级数据与地区能源统计匹配。',
      ],
      [
        'A general equilibrium model traces the costs through the supply chain.',
        '利用一般均衡模型追踪成本沿供应链的传导。',
      ],
    ],
    findings: [
      ['emissions per unit of output fell by {p}%', '单位产出排放下降{p}%'],
      ['coal lost {p}% of its share in the energy mix', '煤炭在能源结构中的占比下降{p}%'],
      ['firms filed {x} times as many green patents', '企业绿色专利申请量增至{x}倍'],
      ['part of the reduction moved to neighbouring regions', '部分减排被转移至相邻地区'],
    ],
  },
  {
    id: 'rural-revitalisation',
    discipline: 'economy',
    kind: 'society',
    name: ['rural revitalisation', '乡村振兴'],
    keywords: [
      ['rural revitalisation', '乡村振兴'],
      ['land transfer', '土地流转'],
      ['poverty reduction', '减贫'],
      ['farm households', '农户'],
    ],
    subjects: [
      ['farm household income', '农户收入'],
      ['land transfer', '土地流转'],
      ['return migration', '返乡就业'],
      ['village governance', '乡村治理'],
      ['the adoption of green farming', '绿色生产技术采纳'],
    ],
    approaches: [
      ['e-commerce', '农村电商'],
      ['agricultural cooperatives', '农民合作社'],
      ['rural tourism', '乡村旅游'],
      ['collective property reform', '集体产权制度改革'],
      ['agricultural insurance', '农业保险'],
    ],
    settings: [
      ['villages in central China', '中部地区村庄'],
      ['mountain counties', '山区县'],
      ['major grain-producing areas', '粮食主产区'],
    ],
    effects: ['+++++', '+++++', '+++++', '+++++', '+++++'],
    background: [
      [
        'Rural incomes have grown quickly, but the young still leave the villages.',
        '农村收入增长较快，但年轻人仍在离开村庄。',
      ],
      [
        'Policies for the countryside are often judged by spending rather than by results.',
        '对乡村政策的评价往往看投入而非成效。',
      ],
    ],
    methods: [
      [
        'The analysis rests on a survey of {n} households in two waves.',
        '分析基于两轮共{n}户农户的调查数据。',
      ],
      [
        'Interviews with village officials explain why similar places differ.',
        '通过村干部访谈解释条件相近村庄间的差异。',
      ],
    ],
    findings: [
      ['incomes of members rose by {p}%', '参与农户收入提高{p}%'],
      ['the poorest third gained least', '最贫困的三分之一农户受益最少'],
      ['the effect was {x} times larger near county towns', '县城周边的效应为偏远村庄的{x}倍'],
      ['trust in the village committee made the difference', '对村委会的信任是关键因素'],
    ],
  },
  {
    id: 'population-ageing',
    discipline: 'society',
    kind: 'society',
    name: ['population ageing', '人口老龄化'],
    keywords: [
      ['population ageing', '人口老龄化'],
      ['long-term care', '长期照护'],
      ['pension', '养老金'],
      ['health inequality', '健康不平等'],
    ],
    subjects: [
      ['the health of older adults', '老年人健康'],
      ['family care', '家庭照料'],
      ['labour supply', '劳动供给'],
      ['loneliness', '孤独感'],
      ['medical spending', '医疗支出'],
    ],
    approaches: [
      ['long-term care insurance', '长期护理保险'],
      ['delayed retirement', '延迟退休'],
      ['community care centres', '社区养老服务中心'],
      ['living with grandchildren', '隔代照料'],
      ['internet use', '互联网使用'],
    ],
    settings: [
      ['Chinese cities', '中国城市'],
      ['rural households', '农村家庭'],
      ['adults over 60', '60岁以上人群'],
    ],
    effects: ['+-+--', '+-+--', '+-+--', '++---', '+-+--'],
    background: [
      [
        'By the middle of the century one person in three in China will be older than sixty.',
        '到本世纪中叶，中国每三人中将有一人超过六十岁。',
      ],
      [
        'Families still provide most of the care for older people, usually through one daughter or wife.',
        '老年照护主要仍由家庭承担，且往往落在一位女儿或妻子身上。',
      ],
    ],
    methods: [
      [
        'Panel data on {n} respondents were analysed with fixed effects.',
        '对{n}名受访者的面板数据进行固定效应分析。',
      ],
      [
        'The staggered introduction of the policy across cities identifies its effect.',
        '利用政策在各城市分批实施的时间差识别其效应。',
      ],
    ],
    findings: [
      ['hospital days fell by {p}%', '住院天数减少{p}%'],
      [
        'daughters returned to work {x} times as often as before',
        '女儿重返工作的比例升至原来的{x}倍',
      ],
      ['the benefit was largest for people living alone', '独居者受益最大'],
      ['self-rated health improved by {p}%', '自评健康改善{p}%'],
    ],
  },
  {
    id: 'online-learning',
    discipline: 'education',
    kind: 'society',
    name: ['online learning', '在线学习'],
    keywords: [
      ['online learning', '在线学习'],
      ['higher education', '高等教育'],
      ['learning analytics', '学习分析'],
      ['academic performance', '学业成绩'],
    ],
    subjects: [
      ['academic performance', '学业成绩'],
      ['course completion', '课程完成率'],
      ['critical thinking', '批判性思维'],
      ['student engagement', '学习投入'],
      ['teacher workload', '教师工作负担'],
    ],
    approaches: [
      ['the flipped classroom', '翻转课堂'],
      ['feedback from artificial intelligence', '人工智能反馈'],
      ['peer assessment', '同伴互评'],
      ['game-based learning', '游戏化学习'],
      ['adaptive exercises', '自适应练习'],
    ],
    settings: [
      ['first-year university courses', '大学一年级课程'],
      ['rural secondary schools', '农村中学'],
      ['massive open online courses', '大规模开放在线课程'],
    ],
    effects: ['+++++', '++++-', '++++-', '+++++', '++++-'],
    background: [
      [
        'Online courses reach many students, and most of them never finish.',
        '在线课程触达了大量学生，但多数人未能完成学习。',
      ],
      [
        'Education research has produced many small trials and few that were repeated.',
        '教育研究中小规模实验众多，但很少得到重复验证。',
      ],
    ],
    methods: [
      [
        'A total of {n} students were assigned by lot to two versions of the course.',
        '将{n}名学生随机分配到两种课程版本。',
      ],
      [
        'Log data were combined with interviews and a delayed test.',
        '将学习日志、访谈与延迟测验相结合。',
      ],
    ],
    findings: [
      ['test scores rose by {p}% of a standard deviation', '测验成绩提高了标准差的{p}%'],
      [
        'weaker students gained {x} times as much as stronger ones',
        '基础较弱学生的进步为较强学生的{x}倍',
      ],
      ['dropout fell by {p}%', '退课率下降{p}%'],
      ['the advantage faded after one semester', '优势在一个学期后减弱'],
    ],
  },
  {
    id: 'adolescent-minds',
    discipline: 'education',
    kind: 'society',
    name: ['adolescent mental health', '青少年心理健康'],
    keywords: [
      ['mental health', '心理健康'],
      ['adolescents', '青少年'],
      ['social media', '社交媒体'],
      ['psychology', '心理学'],
    ],
    subjects: [
      ['depressive symptoms', '抑郁症状'],
      ['sleep quality', '睡眠质量'],
      ['self-esteem', '自尊水平'],
      ['test anxiety', '考试焦虑'],
      ['prosocial behaviour', '亲社会行为'],
    ],
    approaches: [
      ['social media use', '社交媒体使用'],
      ['parental involvement', '父母参与'],
      ['physical exercise', '体育锻炼'],
      ['peer support', '同伴支持'],
      ['mindfulness training', '正念训练'],
    ],
    settings: [
      ['middle school students', '初中生'],
      ['left-behind children', '留守儿童'],
      ['university freshmen', '大学新生'],
    ],
    effects: ['+--+-', '-++-+', '-++-+', '-++-+', '-++-+'],
    background: [
      [
        'Half of all lifelong mental disorders begin before the age of fifteen.',
        '一半的终身性精神障碍始于十五岁之前。',
      ],
      [
        'Studies of screens and well-being often measure both with a single question.',
        '关于屏幕使用与幸福感的研究常常各用一道题来测量。',
      ],
    ],
    methods: [
      [
        'In total {n} students completed the questionnaires three times in one year.',
        '共{n}名学生在一年内三次完成问卷。',
      ],
      [
        'A cross-lagged model tested which change came first.',
        '采用交叉滞后模型检验变化的先后顺序。',
      ],
    ],
    findings: [
      ['differences between schools explained {p}% of the variation', '学校间差异解释了{p}%的变异'],
      ['girls were affected {x} times as strongly as boys', '女生受到的影响为男生的{x}倍'],
      ['sleep explained {p}% of the association', '睡眠解释了{p}%的关联'],
      ['support from friends weakened the link', '朋友支持削弱了这一联系'],
    ],
  },
  {
    id: 'data-law',
    discipline: 'society',
    kind: 'society',
    name: ['data protection law', '数据保护法'],
    keywords: [
      ['data protection', '数据保护'],
      ['personal information', '个人信息'],
      ['algorithm governance', '算法治理'],
      ['law', '法学'],
    ],
    subjects: [
      ['personal information protection', '个人信息保护'],
      ['the responsibility for automated decisions', '自动化决策责任'],
      ['cross-border data transfer', '数据跨境流动'],
      ['copyright in generated works', '生成内容著作权'],
      ['consumer consent', '消费者同意'],
    ],
    approaches: [
      ['algorithm disclosure', '算法披露义务'],
      ['class actions', '公益诉讼'],
      ['platform self-regulation', '平台自律'],
      ['the right to erasure', '被遗忘权'],
      ['risk-based supervision', '风险分级监管'],
    ],
    settings: [
      ['Chinese courts', '中国法院'],
      ['online platforms', '网络平台'],
      ['public administration', '行政机关'],
    ],
    effects: ['+++++', '++-++', '+-+++', '++-+-', '++-++'],
    background: [
      [
        'Consent has become the basis of data protection law although hardly anybody reads what they accept.',
        '同意已成为数据保护法的基础，尽管几乎没有人阅读所同意的内容。',
      ],
      [
        'Courts must judge algorithms whose makers cannot fully explain them.',
        '法院需要裁判连开发者都难以完全解释的算法。',
      ],
    ],
    methods: [
      [
        'The argument draws on {n} judgments and on the drafting history of the statute.',
        '本文依据{n}份裁判文书及立法资料展开论证。',
      ],
      [
        'A comparison with European law shows where the concepts differ.',
        '通过与欧盟法比较，揭示概念上的差异。',
      ],
    ],
    findings: [
      ['courts granted damages in {p}% of the cases', '法院在{p}%的案件中支持了赔偿请求'],
      ['the burden of proof decided most disputes', '多数争议取决于举证责任的分配'],
      ['similar facts led to different rulings', '相似事实得到了不同裁判'],
      ['smaller firms bore {x} times the relative cost', '小企业承担的相对成本为大企业的{x}倍'],
    ],
  },
]
