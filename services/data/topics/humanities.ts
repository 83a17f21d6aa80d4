import type { Topic } from './topic'

export const humanitiesTopics: Topic[] = [
  {
    id: 'ming-qing-trade',
    discipline: 'humanities',
    kind: 'history',
    name: ['Ming and Qing economic history', '明清经济史'],
    keywords: [
      ['history', '历史'],
      ['Ming dynasty', '明代'],
      ['Qing dynasty', '清代'],
      ['commerce', '商业'],
    ],
    subjects: [
      ['the salt trade', '盐业贸易'],
      ['merchant guilds', '商人会馆'],
      ['the silver economy', '白银经济'],
      ['grain markets', '粮食市场'],
      ['maritime trade', '海上贸易'],
    ],
    approaches: [
      ['merchant account books', '商人账簿'],
      ['local gazetteers', '地方志'],
      ['land contracts', '土地契约'],
      ['customs records', '海关档案'],
      ['family genealogies', '族谱'],
    ],
    settings: [
      ['the lower Yangzi region', '江南地区'],
      ['Huizhou', '徽州'],
      ['coastal Fujian', '福建沿海'],
    ],
    background: [
      [
        'Late imperial markets were long described as closed; the documents show a different picture.',
        '明清市场长期被描述为封闭的，而文书呈现出另一番景象。',
      ],
      [
        'Merchants of the Qing dynasty left more paper than the officials who taxed them.',
        '清代商人留下的文书多于向其征税的官员。',
      ],
    ],
    methods: [
      [
        'The study reads {n} documents, many of them used here for the first time.',
        '研究利用{n}件文书，其中不少为首次使用。',
      ],
      [
        'Prices were converted into a common measure and compared by decade.',
        '将价格折算为统一单位后按年代比较。',
      ],
    ],
    findings: [
      [
        'credit among relatives financed more trade than banks did',
        '亲族间的借贷比票号支撑了更多贸易',
      ],
      ['prices in distant towns moved together', '相距遥远的市镇价格同步变动'],
      ['officials tolerated what the statutes forbade', '官府默许了律例所禁止的做法'],
      [
        'women signed contracts far more often than had been assumed',
        '女性签订契约的情形远多于以往的认识',
      ],
    ],
  },
  {
    id: 'silk-road',
    discipline: 'humanities',
    kind: 'history',
    name: ['Silk Road archaeology', '丝绸之路考古'],
    keywords: [
      ['archaeology', '考古'],
      ['Silk Road', '丝绸之路'],
      ['cultural exchange', '文化交流'],
      ['Buddhist art', '佛教艺术'],
    ],
    subjects: [
      ['textile production', '纺织品生产'],
      ['Buddhist cave art', '石窟艺术'],
      ['burial customs', '丧葬习俗'],
      ['horse breeding', '养马业'],
      ['glass trade', '玻璃器贸易'],
    ],
    approaches: [
      ['excavated documents', '出土文书'],
      ['isotope evidence', '同位素证据'],
      ['wall paintings', '壁画'],
      ['grave goods', '随葬品'],
      ['coin finds', '出土钱币'],
    ],
    settings: [
      ['Turpan', '吐鲁番'],
      ['Dunhuang', '敦煌'],
      ['the Tarim Basin', '塔里木盆地'],
    ],
    background: [
      [
        'The Silk Road was a chain of short journeys rather than one long one.',
        '丝绸之路是由许多短途旅程连成的，而非一条漫长的单程。',
      ],
      [
        'Dry sand has preserved cloth, paper and food that elsewhere would have vanished.',
        '干燥的沙土保存了在别处早已消失的织物、纸张和食物。',
      ],
    ],
    methods: [
      [
        'Finds from {n} graves were dated by radiocarbon and by their inscriptions.',
        '对{n}座墓葬出土物进行碳十四测年，并结合题记断代。',
      ],
      [
        'Pigments and fibres were identified without taking samples.',
        '采用无损方法鉴定颜料与纤维。',
      ],
    ],
    findings: [
      [
        'local workshops copied foreign patterns within a generation',
        '本地作坊在一代人之内便仿制了外来纹样',
      ],
      ['most goods had travelled less than 300 km', '多数物品的运输距离不足300公里'],
      ['people from distant regions were buried side by side', '来自远方的人与本地人同葬一处'],
      ['the style changed decades before the dynasty did', '风格的变化早于王朝更替数十年'],
    ],
  },
  {
    id: 'digital-humanities',
    discipline: 'humanities',
    kind: 'history',
    name: ['digital humanities', '数字人文'],
    keywords: [
      ['digital humanities', '数字人文'],
      ['classical Chinese', '古代汉语'],
      ['text mining', '文本挖掘'],
      ['literary history', '文学史'],
    ],
    subjects: [
      ['literary networks', '文人交往网络'],
      ['the authorship of disputed poems', '存疑诗作归属'],
      ['the vocabulary of emotion', '情感词汇'],
      ['place names in travel writing', '游记地名'],
      ['the reception of the classics', '经典接受史'],
    ],
    approaches: [
      ['text mining', '文本挖掘'],
      ['social network analysis', '社会网络分析'],
      ['geographic information systems', '地理信息系统'],
      ['letters and colophons', '书信与题跋'],
      ['word embeddings', '词向量方法'],
    ],
    settings: [
      ['Tang poetry', '唐诗'],
      ['Song dynasty prose', '宋代散文'],
      ['vernacular novels', '明清白话小说'],
    ],
    background: [
      [
        'Digital editions make it possible to read ten thousand poems at once, though not closely.',
        '数字化文本使人能够同时阅读上万首诗，尽管难以细读。',
      ],
      [
        'Literary history has followed the famous names and neglected those who linked them.',
        '文学史关注名家，却忽视了联系他们的人。',
      ],
    ],
    methods: [
      [
        'The corpus holds {n} texts, segmented by machine and corrected by hand.',
        '语料库收录{n}篇文本，经机器分词与人工校对。',
      ],
      [
        'Each statistical pattern was checked against close readings.',
        '每一项统计结果均与文本细读相互印证。',
      ],
    ],
    findings: [
      ['minor officials held the network together', '维系交往网络的是中下层官员'],
      ['the choice of words changed with exile', '贬谪改变了作者的用词'],
      ['two disputed works fit another author better', '两篇存疑作品更接近另一位作者'],
      ['fame after death followed the printing of collected works', '身后声名与文集刊刻密切相关'],
    ],
  },
  {
    id: 'second-language',
    discipline: 'education',
    kind: 'society',
    name: ['second language acquisition', '第二语言习得'],
    keywords: [
      ['second language acquisition', '第二语言习得'],
      ['linguistics', '语言学'],
      ['Chinese as a second language', '汉语作为第二语言'],
      ['academic writing', '学术写作'],
    ],
    subjects: [
      ['vocabulary growth', '词汇增长'],
      ['the acquisition of tones', '声调习得'],
      ['academic writing', '学术写作能力'],
      ['reading speed', '阅读速度'],
      ['speaking confidence', '口语自信'],
    ],
    approaches: [
      ['corrective feedback', '纠正性反馈'],
      ['study abroad', '海外学习经历'],
      ['reading aloud', '朗读训练'],
      ['machine translation', '机器翻译使用'],
      ['the first language', '母语背景'],
    ],
    settings: [
      ['learners of Chinese', '汉语学习者'],
      ['doctoral students', '博士研究生'],
      ['bilingual children', '双语儿童'],
    ],
    effects: ['++++-', '+++++', '+++++', '--++-', '+++++'],
    background: [
      [
        'Adults learn words quickly and sounds slowly; children do the reverse.',
        '成人学词快而学音慢，儿童则相反。',
      ],
      [
        'Writing in a second language is judged by readers who rarely remember learning one.',
        '评判第二语言写作的读者，往往已不记得自己学习外语的经历。',
      ],
    ],
    methods: [
      [
        'Recordings of {n} learners were rated by native speakers.',
        '由母语者对{n}名学习者的录音评分。',
      ],
      [
        'Eye movements were recorded while participants read short texts.',
        '在被试阅读短文时记录眼动数据。',
      ],
    ],
    findings: [
      ['errors fell by {p}% within a semester', '一个学期内错误减少{p}%'],
      [
        'the third tone took {x} times as long to master as the first',
        '掌握第三声所需时间为第一声的{x}倍',
      ],
      ['gains depended on daily use rather than on class hours', '进步取决于日常使用而非课时'],
      ['advanced learners read {p}% faster', '高水平学习者阅读速度快{p}%'],
    ],
  },
]
