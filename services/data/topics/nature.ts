import type { Topic } from './topic'

export const natureTopics: Topic[] = [
  {
    id: 'grassland-ecology',
    discipline: 'environment',
    kind: 'effect',
    name: ['grassland ecology', '草地生态'],
    keywords: [
      ['ecology', '生态学'],
      ['grassland', '草地'],
      ['soil carbon', '土壤碳'],
      ['biodiversity', '生物多样性'],
    ],
    subjects: [
      ['soil organic carbon', '土壤有机碳'],
      ['plant species richness', '植物物种丰富度'],
      ['above-ground biomass', '地上生物量'],
      ['soil microbial communities', '土壤微生物群落'],
      ['ecosystem respiration', '生态系统呼吸'],
    ],
    approaches: [
      ['grazing exclusion', '围封禁牧'],
      ['nitrogen addition', '氮添加'],
      ['experimental warming', '模拟增温'],
      ['altered precipitation', '降水变化'],
      ['mowing', '刈割'],
    ],
    settings: [
      ['alpine meadows', '高寒草甸'],
      ['temperate steppe', '温带草原'],
      ['desert grassland', '荒漠草原'],
    ],
    effects: ['+-+++', '+-+-+', '--+-+', '-----', '-+---'],
    background: [
      [
        'Grasslands hold about a third of the carbon that is stored on land, most of it below ground.',
        '草地储存了约三分之一的陆地碳，且大部分位于地下。',
      ],
      [
        'Diverse grasslands recover faster from drought than those ruled by a few species.',
        '物种丰富的草地在干旱后恢复更快。',
      ],
    ],
    methods: [
      [
        'A field experiment with {n} plots was sampled in six consecutive growing seasons.',
        '野外控制实验设置{n}个样方，连续六个生长季取样。',
      ],
      [
        'Structural equation models separated direct effects from those that passed through the soil.',
        '利用结构方程模型区分直接效应与经由土壤的间接效应。',
      ],
    ],
    findings: [
      ['the upper 20 cm of soil accounted for {p}% of the change', '0～20 cm土层贡献了{p}%的变化'],
      ['the response was {x} times stronger in dry years', '干旱年份的响应强度为平常年份的{x}倍'],
      ['legumes lost {p}% of their cover', '豆科植物盖度减少{p}%'],
      ['fungi gained ground on bacteria', '真菌与细菌之比升高'],
    ],
  },
  {
    id: 'microplastics',
    discipline: 'environment',
    kind: 'effect',
    name: ['microplastic pollution', '微塑料污染'],
    keywords: [
      ['microplastics', '微塑料'],
      ['water pollution', '水污染'],
      ['ecotoxicology', '生态毒理'],
      ['sediment', '沉积物'],
    ],
    subjects: [
      ['the abundance of microplastics', '微塑料丰度'],
      ['the transport of fibres', '纤维迁移'],
      ['fish growth', '鱼类生长'],
      ['the adsorption of antibiotics', '抗生素吸附行为'],
      ['biofilm formation', '生物膜形成'],
    ],
    approaches: [
      ['wastewater discharge', '污水排放'],
      ['seasonal flooding', '季节性洪水'],
      ['photo-ageing', '光老化'],
      ['plastic mulch use', '地膜使用'],
      ['dam operation', '水库调度'],
    ],
    settings: [
      ['the middle reaches of the Yangtze River', '长江中游'],
      ['urban lakes', '城市湖泊'],
      ['mangrove sediments', '红树林沉积物'],
    ],
    effects: ['++-++', '++---', '++-++', '++-++', '---++'],
    background: [
      [
        'Microplastics have been found from deep-sea trenches to mountain snow.',
        '从深海海沟到高山积雪，均已发现微塑料。',
      ],
      [
        'Rivers carry most of the plastic that reaches the sea, but they also keep a large part of it.',
        '河流输送了大部分入海塑料，同时也截留了其中相当一部分。',
      ],
    ],
    methods: [
      [
        'Particles from {n} samples were counted and identified by infrared microscopy.',
        '对{n}个样品中的颗粒进行计数，并用显微红外光谱鉴定。',
      ],
      [
        'Blank samples controlled for fibres that came from the laboratory air.',
        '设置空白样品以扣除实验室空气中纤维的影响。',
      ],
    ],
    findings: [
      ['particle counts were {x} times higher downstream of cities', '城市下游颗粒数为上游的{x}倍'],
      ['fibres made up {p}% more of the total after floods', '洪水后纤维占比上升{p}%'],
      ['aged particles bound {p}% more pollutants', '老化颗粒对污染物的吸附量增加{p}%'],
      ['most particles were smaller than half a millimetre', '多数颗粒粒径小于0.5 mm'],
    ],
  },
  {
    id: 'crop-climate',
    discipline: 'environment',
    kind: 'effect',
    name: ['climate change and crop yields', '气候变化与作物产量'],
    keywords: [
      ['climate change', '气候变化'],
      ['crop yield', '作物产量'],
      ['drought', '干旱'],
      ['food security', '粮食安全'],
    ],
    subjects: [
      ['grain yield', '籽粒产量'],
      ['water use efficiency', '水分利用效率'],
      ['the flowering date', '开花期'],
      ['grain protein content', '籽粒蛋白质含量'],
      ['soil carbon storage', '土壤固碳'],
    ],
    approaches: [
      ['heat stress at flowering', '花期高温胁迫'],
      ['deficit irrigation', '亏缺灌溉'],
      ['biochar amendment', '施用生物炭'],
      ['elevated carbon dioxide', '大气CO2浓度升高'],
      ['a later sowing date', '播期推迟'],
    ],
    settings: [
      ['winter wheat', '冬小麦'],
      ['paddy rice', '水稻'],
      ['rain-fed maize', '雨养玉米'],
    ],
    effects: ['---+-', '-+-+-', '++-++', '++--+', '--++-'],
    background: [
      [
        'Each degree of warming is expected to lower global maize and wheat harvests by several per cent.',
        '气温每升高1 ℃，全球玉米和小麦产量预计下降数个百分点。',
      ],
      [
        'Farmers adapt to climate change first by moving dates and changing varieties.',
        '面对气候变化，农户首先调整播期和更换品种。',
      ],
    ],
    methods: [
      [
        'Field trials at {k} sites were combined with a calibrated crop model.',
        '将{k}个试验点的田间数据与经校准的作物模型结合。',
      ],
      [
        'Yields were recorded for eight seasons under open-top chambers and in the open field.',
        '在开顶箱与大田条件下连续记录八季产量。',
      ],
    ],
    findings: [
      ['differences between years explained {p}% of the variation', '年际差异解释了{p}%的变异'],
      ['the growing season became {k} days shorter over the period', '研究期内生育期缩短{k}天'],
      [
        'deep-rooted varieties responded {x} times less than the others',
        '深根品种的响应幅度仅为其他品种的{x}分之一',
      ],
      ['mulched plots needed {p}% less irrigation', '覆盖地块的灌溉用水减少{p}%'],
    ],
  },
  {
    id: 'gene-editing',
    discipline: 'life',
    since: 2013,
    kind: 'effect',
    name: ['gene editing', '基因编辑'],
    keywords: [
      ['CRISPR', 'CRISPR'],
      ['gene editing', '基因编辑'],
      ['gene therapy', '基因治疗'],
      ['off-target effects', '脱靶效应'],
    ],
    subjects: [
      ['off-target activity', '脱靶活性'],
      ['editing efficiency', '编辑效率'],
      ['protein expression', '蛋白表达'],
      ['cell survival', '细胞存活率'],
      ['the persistence of edited cells', '编辑细胞的持久性'],
    ],
    approaches: [
      ['CRISPR base editing', 'CRISPR碱基编辑'],
      ['prime editing', '先导编辑'],
      ['lipid nanoparticle delivery', '脂质纳米颗粒递送'],
      ['a high-fidelity Cas9 variant', '高保真Cas9变体'],
      ['paired nickases', '双切口酶'],
    ],
    settings: [
      ['human haematopoietic stem cells', '人造血干细胞'],
      ['mouse models of liver disease', '肝病小鼠模型'],
      ['rice', '水稻'],
    ],
    effects: ['-++++', '-++++', '-++++', '-++++', '-++++'],
    background: [
      [
        'CRISPR cuts DNA where its guide tells it to, and sometimes where it does not.',
        'CRISPR在向导RNA指定的位点切割DNA，但有时也会切割非目标位点。',
      ],
      [
        'Delivering editing enzymes to the right tissue is now harder than designing them.',
        '目前，将编辑酶递送到目标组织比设计编辑工具更困难。',
      ],
    ],
    methods: [
      [
        'Edits were counted by deep sequencing at {n} predicted off-target sites.',
        '对{n}个预测脱靶位点进行深度测序以统计编辑事件。',
      ],
      [
        'Edited cells were followed for sixteen weeks after transplantation.',
        '移植后对编辑细胞随访十六周。',
      ],
    ],
    findings: [
      ['unintended edits fell by a factor of {x}', '非预期编辑降至原来的{x}分之一'],
      ['{p}% more cells carried the desired edit', '携带目标编辑的细胞增加{p}%'],
      ['no large deletions were detected', '未检测到大片段缺失'],
      ['the effect lasted until the end of the observation', '效应持续至观察结束'],
    ],
  },
  {
    id: 'gut-microbiota',
    discipline: 'life',
    kind: 'effect',
    name: ['gut microbiota', '肠道菌群'],
    keywords: [
      ['gut microbiota', '肠道菌群'],
      ['metagenomics', '宏基因组学'],
      ['short-chain fatty acids', '短链脂肪酸'],
      ['inflammation', '炎症'],
    ],
    subjects: [
      ['insulin resistance', '胰岛素抵抗'],
      ['intestinal barrier function', '肠道屏障功能'],
      ['bile acid metabolism', '胆汁酸代谢'],
      ['depressive behaviour', '抑郁样行为'],
      ['antibiotic resistance genes', '抗生素耐药基因'],
    ],
    approaches: [
      ['dietary fibre', '膳食纤维'],
      ['a probiotic mixture', '复合益生菌'],
      ['faecal microbiota transplantation', '粪菌移植'],
      ['a high-fat diet', '高脂饮食'],
      ['early antibiotic exposure', '早期抗生素暴露'],
    ],
    settings: [
      ['obese mice', '肥胖小鼠'],
      ['people with type 2 diabetes', '2型糖尿病患者'],
      ['preterm infants', '早产儿'],
    ],
    effects: ['-++--', '-++--', '-++--', '+--++', '+--++'],
    background: [
      [
        'The gut microbiota differs more between people than their genomes do.',
        '人与人之间肠道菌群的差异远大于基因组的差异。',
      ],
      [
        'Most links between gut bacteria and disease are correlations whose cause is unknown.',
        '肠道细菌与疾病之间的联系多为相关关系，因果尚不明确。',
      ],
    ],
    methods: [
      [
        'Stool samples were taken weekly and analysed by shotgun metagenomics.',
        '每周采集粪便样本并进行宏基因组测序。',
      ],
      [
        'Germ-free mice received the microbiota of {k} donors.',
        '将{k}名供体的菌群移植至无菌小鼠。',
      ],
    ],
    findings: [
      ['butyrate producers explained {p}% of the effect', '产丁酸菌解释了{p}%的效应'],
      ['inflammatory markers explained {p}% of the effect', '炎症标志物解释了{p}%的效应'],
      [
        'the effect disappeared {k} weeks after the end of the treatment',
        '停止干预{k}周后效应消失',
      ],
      [
        'responders started with {x} times more Bifidobacterium',
        '应答者的双歧杆菌基线丰度为无应答者的{x}倍',
      ],
    ],
  },
]
