import type { Topic } from './topic'

export const materialsTopics: Topic[] = [
  {
    id: 'perovskite-cells',
    discipline: 'materials',
    since: 2011,
    kind: 'effect',
    name: ['perovskite solar cells', '钙钛矿太阳能电池'],
    keywords: [
      ['perovskite solar cell', '钙钛矿太阳能电池'],
      ['interface passivation', '界面钝化'],
      ['photovoltaics', '光伏'],
      ['stability', '稳定性'],
    ],
    subjects: [
      ['the open-circuit voltage', '开路电压'],
      ['the operational stability', '运行稳定性'],
      ['ion migration', '离子迁移'],
      ['the crystallisation of the absorber', '吸光层结晶过程'],
      ['the power conversion efficiency', '光电转换效率'],
    ],
    approaches: [
      ['a self-assembled monolayer', '自组装单分子层'],
      ['caesium doping', '铯掺杂'],
      ['an ammonium salt surface treatment', '铵盐表面处理'],
      ['solvent annealing', '溶剂退火'],
      ['a fullerene interlayer', '富勒烯界面层'],
    ],
    settings: [
      ['wide-bandgap perovskite solar cells', '宽带隙钙钛矿太阳能电池'],
      ['inverted perovskite solar cells', '反式钙钛矿太阳能电池'],
      ['perovskite–silicon tandem cells', '钙钛矿/晶硅叠层电池'],
    ],
    effects: ['++-++', '++-++', '++--+', '++--+', '++-++'],
    background: [
      [
        'Perovskite solar cells reach high efficiencies, but they degrade under heat, light and moisture.',
        '钙钛矿太阳能电池效率高，但在热、光和水汽作用下容易衰减。',
      ],
      [
        'Most of the voltage loss in perovskite devices arises at the contacts rather than in the bulk.',
        '钙钛矿器件的电压损失主要来自界面而非体相。',
      ],
    ],
    methods: [
      [
        'Films and devices were studied by photoluminescence, X-ray diffraction and impedance spectroscopy.',
        '采用光致发光、X射线衍射和阻抗谱对薄膜与器件进行表征。',
      ],
      [
        'Encapsulated devices were kept at their maximum power point for {n} h.',
        '封装器件在最大功率点连续运行{n} h。',
      ],
    ],
    findings: [
      ['non-radiative recombination fell by {p}%', '非辐射复合减少{p}%'],
      ['the carrier lifetime grew by a factor of {x}', '载流子寿命提高到{x}倍'],
      ['the devices kept more than 90% of their initial efficiency', '器件保持初始效率的90%以上'],
      ['the density of trap states dropped by {p}%', '缺陷态密度降低{p}%'],
    ],
  },
  {
    id: 'lithium-batteries',
    discipline: 'materials',
    kind: 'effect',
    name: ['solid-state lithium batteries', '固态锂电池'],
    keywords: [
      ['lithium battery', '锂电池'],
      ['solid electrolyte', '固态电解质'],
      ['energy storage', '储能'],
      ['dendrite growth', '枝晶生长'],
    ],
    subjects: [
      ['the interfacial resistance', '界面阻抗'],
      ['lithium dendrite growth', '锂枝晶生长'],
      ['the cycle life', '循环寿命'],
      ['the ionic conductivity', '离子电导率'],
      ['thermal runaway', '热失控行为'],
    ],
    approaches: [
      ['stack pressure', '堆叠压力'],
      ['a lithium alloy interlayer', '锂合金中间层'],
      ['halide doping', '卤素掺杂'],
      ['a fluorinated additive', '含氟添加剂'],
      ['grain boundary engineering', '晶界调控'],
    ],
    settings: [
      ['garnet-type solid electrolytes', '石榴石型固态电解质'],
      ['sulphide all-solid-state batteries', '硫化物全固态电池'],
      ['high-nickel lithium-ion cells', '高镍锂离子电池'],
    ],
    effects: ['--++-', '--++-', '--++-', '--+--', '--++-'],
    background: [
      [
        'Solid electrolytes promise safer batteries, yet poor contact with the electrodes limits their power.',
        '固态电解质有望提高电池安全性，但与电极接触不良限制了功率性能。',
      ],
      [
        'Lithium filaments can cross a ceramic electrolyte although it is far harder than the metal.',
        '尽管陶瓷电解质远比金属锂坚硬，锂丝仍可穿透其中。',
      ],
    ],
    methods: [
      [
        'Symmetric and full cells were cycled at several current densities.',
        '在多种电流密度下对对称电池与全电池进行循环测试。',
      ],
      [
        'The interface was observed during cycling by electron microscopy and X-ray tomography.',
        '借助电子显微镜与X射线断层成像原位观察循环中的界面。',
      ],
    ],
    findings: [
      ['the critical current density doubled', '临界电流密度提高一倍'],
      ['the resistance fell by {p}% after the first ten cycles', '前10次循环后阻抗下降{p}%'],
      ['the capacity after {n} cycles was {p}% higher', '{n}次循环后容量高出{p}%'],
      [
        'cracks appeared {x} times later than in the untreated cells',
        '裂纹出现时间推迟到未处理电池的{x}倍',
      ],
    ],
  },
  {
    id: 'photocatalysis',
    discipline: 'materials',
    kind: 'effect',
    name: ['photocatalytic hydrogen production', '光催化制氢'],
    keywords: [
      ['photocatalysis', '光催化'],
      ['hydrogen', '氢能'],
      ['heterojunction', '异质结'],
      ['charge separation', '电荷分离'],
    ],
    subjects: [
      ['charge separation', '电荷分离效率'],
      ['the hydrogen evolution rate', '产氢速率'],
      ['the selectivity of carbon dioxide reduction', '二氧化碳还原选择性'],
      ['visible-light absorption', '可见光吸收性能'],
      ['the photostability', '光稳定性'],
    ],
    approaches: [
      ['single-atom platinum', '单原子铂负载'],
      ['oxygen vacancies', '氧空位'],
      ['a step-scheme heterojunction', 'S型异质结构建'],
      ['sulphur doping', '硫掺杂'],
      ['facet control', '晶面调控'],
    ],
    settings: [
      ['graphitic carbon nitride', '石墨相氮化碳'],
      ['titanium dioxide nanosheets', '二氧化钛纳米片'],
      ['covalent organic frameworks', '共价有机框架材料'],
    ],
    effects: ['++-++', '+++++', '+++++', '+++++', '+++++'],
    background: [
      [
        'Sunlight can split water into hydrogen and oxygen, but most excited charges recombine before they react.',
        '太阳光可将水分解为氢气和氧气，但大部分光生电荷在反应前已复合。',
      ],
      [
        'Hydrogen from photocatalysis would store solar energy without a grid.',
        '光催化制氢可在不依赖电网的条件下储存太阳能。',
      ],
    ],
    methods: [
      [
        'Carrier dynamics were followed by transient absorption spectroscopy.',
        '利用瞬态吸收光谱追踪载流子动力学过程。',
      ],
      [
        'Density functional calculations were used to locate the active sites.',
        '结合密度泛函计算确定活性位点。',
      ],
    ],
    findings: [
      ['the hydrogen yield rose by a factor of {x}', '产氢量提高到{x}倍'],
      ['recombination slowed by {p}%', '电荷复合速率降低{p}%'],
      ['the apparent quantum yield at 420 nm grew by {p}%', '420 nm处表观量子效率提高{p}%'],
      ['activity stayed constant over {n} h of use', '连续使用{n} h后活性保持不变'],
    ],
  },
  {
    id: 'porous-frameworks',
    discipline: 'materials',
    kind: 'effect',
    name: ['metal–organic frameworks', '金属有机框架'],
    keywords: [
      ['metal–organic framework', '金属有机框架'],
      ['adsorption', '吸附'],
      ['carbon capture', '碳捕集'],
      ['gas separation', '气体分离'],
    ],
    subjects: [
      ['carbon dioxide uptake', '二氧化碳吸附量'],
      ['water stability', '水稳定性'],
      ['the separation of propylene and propane', '丙烯/丙烷分离性能'],
      ['the heat of adsorption', '吸附热'],
      ['the removal of heavy metals', '重金属去除性能'],
    ],
    approaches: [
      ['amine functionalisation', '氨基功能化'],
      ['linker exchange', '配体交换'],
      ['defect engineering', '缺陷工程'],
      ['pore size tuning', '孔径调控'],
      ['polymer coating', '聚合物包覆'],
    ],
    settings: [
      ['zirconium-based frameworks', '锆基金属有机框架'],
      ['mixed-matrix membranes', '混合基质膜'],
      ['framework monoliths', '金属有机框架整体材料'],
    ],
    effects: ['+++++', '+++++', '+++++', '+++++', '+++-+'],
    background: [
      [
        'Metal–organic frameworks offer pores whose size and chemistry can be chosen almost at will.',
        '金属有机框架的孔径与化学环境几乎可以按需设计。',
      ],
      [
        'Capturing carbon dioxide from humid flue gas remains difficult because water competes for the same sites.',
        '由于水分子竞争吸附位点，从潮湿烟气中捕集二氧化碳仍然困难。',
      ],
    ],
    methods: [
      [
        'Isotherms were measured between 273 and 313 K and compared with simulations.',
        '在273～313 K测定吸附等温线，并与分子模拟结果对照。',
      ],
      [
        'Breakthrough tests used a humid gas mixture and {n} regeneration cycles.',
        '采用含湿混合气进行穿透实验，并循环再生{n}次。',
      ],
    ],
    findings: [
      ['the working capacity rose by {p}%', '工作容量提高{p}%'],
      ['the selectivity increased by a factor of {x}', '选择性提高到{x}倍'],
      ['regeneration needed {p}% less energy', '再生能耗降低{p}%'],
      ['the structure survived boiling water for a week', '材料在沸水中一周后结构保持完整'],
    ],
  },
  {
    id: 'quantum-computing',
    discipline: 'computing',
    kind: 'method',
    name: ['quantum computing', '量子计算'],
    keywords: [
      ['quantum computing', '量子计算'],
      ['quantum error correction', '量子纠错'],
      ['superconducting qubit', '超导量子比特'],
      ['quantum algorithm', '量子算法'],
    ],
    subjects: [
      ['quantum error correction', '量子纠错'],
      ['the simulation of small molecules', '小分子量子模拟'],
      ['combinatorial optimisation', '组合优化求解'],
      ['qubit readout', '量子比特读取'],
      ['entanglement distribution', '纠缠分发'],
    ],
    approaches: [
      ['a surface-code decoder based on a neural network', '神经网络表面码译码器'],
      ['a variational quantum circuit', '变分量子线路'],
      ['dynamical decoupling', '动力学解耦'],
      ['a tunable coupler', '可调耦合器'],
      ['zero-noise extrapolation', '零噪声外推'],
    ],
    settings: [
      ['superconducting processors', '超导量子处理器'],
      ['trapped-ion devices', '离子阱装置'],
      ['noisy intermediate-scale hardware', '含噪声中等规模量子硬件'],
    ],
    background: [
      [
        'Quantum processors lose their information within microseconds unless errors are found and corrected.',
        '若不及时发现并纠正错误，量子处理器会在微秒内丢失信息。',
      ],
      [
        'Near-term quantum hardware is too noisy for deep circuits but large enough to be hard to simulate.',
        '近期量子硬件噪声较大，难以运行深层线路，但规模已难以经典模拟。',
      ],
    ],
    methods: [
      [
        'Circuits of up to {n} gates were run and compared with exact simulation.',
        '运行了门数不超过{n}的线路，并与精确模拟对照。',
      ],
      [
        'Randomised benchmarking separated gate errors from readout errors.',
        '通过随机基准测试区分门误差与读取误差。',
      ],
    ],
    findings: [
      ['the logical error rate fell by a factor of {x}', '逻辑错误率降至原来的{x}分之一'],
      ['the energy estimate improved by {p}%', '能量估计精度提高{p}%'],
      ['the circuit depth shrank by {p}%', '线路深度减少{p}%'],
      ['coherence lasted {x} times longer', '相干时间延长到{x}倍'],
    ],
  },
  {
    id: 'structural-monitoring',
    discipline: 'engineering',
    kind: 'method',
    name: ['structural health monitoring', '结构健康监测'],
    keywords: [
      ['structural health monitoring', '结构健康监测'],
      ['bridge engineering', '桥梁工程'],
      ['concrete', '混凝土'],
      ['damage detection', '损伤识别'],
    ],
    subjects: [
      ['crack detection in concrete', '混凝土裂缝检测'],
      ['bridge damage identification', '桥梁损伤识别'],
      ['fatigue life estimation', '疲劳寿命估计'],
      ['cable force measurement', '索力测量'],
      ['seismic response prediction', '地震响应预测'],
    ],
    approaches: [
      ['distributed fibre-optic sensing', '分布式光纤传感'],
      ['a digital twin', '数字孪生'],
      ['drone imagery with deep learning', '无人机影像与深度学习'],
      ['Bayesian model updating', '贝叶斯模型修正'],
      ['acoustic emission analysis', '声发射分析'],
    ],
    settings: [
      ['long-span bridges in service', '在役大跨桥梁'],
      ['high-speed railway viaducts', '高速铁路高架桥'],
      ['ageing tunnels', '老旧隧道'],
    ],
    background: [
      [
        'Many bridges now carry more traffic than they were designed for.',
        '许多桥梁承受的交通量已超过其设计水平。',
      ],
      [
        'Temperature changes move a structure more than early damage does and so hide it.',
        '温度变化引起的结构变形大于早期损伤，从而掩盖了损伤信号。',
      ],
    ],
    methods: [
      [
        'Data from {n} days of monitoring were compared with a load test.',
        '将{n}天的监测数据与荷载试验结果对照。',
      ],
      [
        'A scale model was damaged step by step in the laboratory.',
        '在实验室中对缩尺模型逐级引入损伤。',
      ],
    ],
    findings: [
      ['false alarms fell by {p}%', '误报减少{p}%'],
      ['cracks of 0.1 mm were found reliably', '可稳定识别0.1 mm宽的裂缝'],
      ['inspection took {p}% less time', '检测时间缩短{p}%'],
      ['the location error stayed below half a metre', '定位误差小于0.5 m'],
    ],
  },
]
