/**
 * Words of research in Chinese and English, so that a question in one language finds the sentences of a
 * paper in the other. Both sides list alternatives.
 */
const WORDS = `
气候 climate; 气温,温度 temperature; 降水,降雨,雨量 rain,rainfall,precipitation; 干旱,干燥 drought,dry,arid; 湿润,潮湿 wet,humid,moist
土壤 soil; 土层,表层,深层 layer; 碳 carbon; 氮 nitrogen; 磷 phosphorus; 水分 water,moisture; 植物 plant; 作物 crop; 森林 forest; 根系,根 root
耕作,翻耕 plough,tillage; 免耕 no-till,unploughed; 肥料,施肥 fertilizer,fertiliser; 产量 yield; 农业 agriculture,farming; 农田 field; 草地 grassland; 水稻 rice; 小麦 wheat; 玉米 maize,corn
海洋 ocean,marine; 河流 river; 湖泊 lake; 冰川 glacier; 大气 atmosphere,atmospheric; 排放 emission; 污染 pollution,contamination; 生态 ecology,ecosystem; 物种 species; 多样,多样性 diversity,diverse
能源,能量 energy; 电池 battery; 电极 electrode; 催化剂,催化 catalyst,catalytic; 反应 reaction; 氧化 oxidation,oxide; 还原 reduction; 溶液 solution; 溶剂 solvent; 浓度 concentration
材料 material; 合金 alloy; 聚合物 polymer; 薄膜 film; 晶体 crystal; 纳米 nano,nanoparticle; 表面 surface; 界面 interface; 强度 strength,intensity; 硬度 hardness
密度 density; 压力,压强 pressure; 速度,速率 speed,velocity,rate; 频率 frequency; 波长 wavelength; 电压 voltage; 电流 current; 磁场 magnetic; 光学 optical; 激光 laser
粒子 particle; 原子 atom,atomic; 分子 molecule,molecular; 电子 electron; 量子 quantum; 引力 gravity,gravitational; 星系 galaxy; 恒星 star,stellar; 行星 planet; 黑洞 black hole
细胞 cell; 基因 gene,genetic; 基因组 genome; 蛋白质,蛋白 protein; 酶 enzyme; 抗体 antibody; 细菌 bacteria,bacterial; 病毒 virus,viral; 受体 receptor; 突变 mutation
小鼠 mouse,mice; 动物 animal; 组织 tissue; 血液 blood; 血压 blood pressure; 血糖 glucose,blood sugar; 心脏 heart,cardiac; 大脑,脑 brain; 神经 neural,nerve,neuron; 肿瘤,癌症,癌 tumor,tumour,cancer
疾病 disease; 症状 symptom; 诊断 diagnosis,diagnostic; 药物 drug,medication; 剂量 dose,dosage; 安慰剂 placebo; 手术 surgery,surgical; 感染 infection; 疫苗 vaccine; 免疫 immune,immunity
死亡率,死亡 mortality,death; 生存 survival; 副作用,不良反应 adverse,side effect; 临床 clinical; 医院 hospital; 护士 nurse; 医生 doctor,physician; 护理 care,nursing; 睡眠 sleep; 饮食 diet,dietary; 运动 exercise; 体重 weight
年龄 age; 性别 sex,gender; 儿童,孩子 child,children; 青少年 adolescent,teenager; 老年人,老人 older,elderly; 女性 women,female; 男性 men,male; 学生 student; 教师,老师 teacher; 学校 school
教育 education; 学习 learning; 教学 teaching,instruction; 课程 course,curriculum; 考试,成绩 exam,score,grade; 阅读 reading; 写作 writing; 语言 language; 认知 cognition,cognitive; 记忆 memory
注意力 attention; 情绪 emotion,mood; 焦虑 anxiety; 抑郁 depression,depressive; 压力感 stress; 动机 motivation; 行为 behavior,behaviour; 态度 attitude; 信任 trust; 满意度 satisfaction
家庭 family,household; 社会 society,social; 社区 community; 文化 culture,cultural; 历史 history,historical; 宗教 religion,religious; 政策 policy; 政府 government; 法律 law,legal; 制度 institution
经济 economy,economic; 市场 market; 价格 price; 成本,费用 cost,expense; 收入 income,revenue; 贫困 poverty; 就业 employment,job; 工资 wage; 贸易 trade; 投资 investment
企业,公司 firm,company; 创新 innovation; 竞争 competition; 消费者 consumer; 银行 bank; 税 tax; 城市 city,urban; 农村 rural; 人口 population; 移民 migration,migrant
算法 algorithm; 网络 network; 神经网络 neural network; 层 layer; 参数 parameter; 训练 training,trained; 数据集 dataset,data set; 数据 data; 样本 sample; 标注 label,annotation
特征 feature; 分类 classification,classify; 回归 regression; 聚类 cluster; 检测 detection,detect; 识别 recognition; 分割 segmentation; 图像,图片 image; 视频 video; 语音 speech
文本 text; 翻译 translation; 词 word; 句子 sentence; 编码器 encoder; 解码器 decoder; 嵌入 embedding; 梯度 gradient; 优化 optimization,optimize
准确率,精度,准确性 accuracy,precision; 召回率 recall; 误差,错误,失误 error; 基线 baseline; 性能 performance; 效率 efficiency; 鲁棒性 robustness,robust; 泛化 generalization,generalize; 复杂度 complexity; 内存 memory
计算 computation,compute; 仿真,模拟 simulation,simulate; 软件 software; 硬件 hardware; 代码 code; 用户 user; 安全 security,safety; 隐私 privacy; 机器人 robot; 传感器 sensor
机器学习 machine learning; 深度学习 deep learning; 强化学习 reinforcement learning; 注意力机制 attention; 预训练 pre-train,pretrain; 微调 fine-tune,fine-tuning; 消融 ablation; 架构 architecture; 模块 module; 图 graph
测量,测定 measurement,measure; 取样,采样 sampling,sample; 观测,观察 observation,observe; 调查 survey; 问卷 questionnaire; 访谈 interview; 对照组,对照 control; 随机 random; 盲法 blind; 随访 follow-up
平均值,平均,均值 mean,average; 方差 variance; 标准差 standard deviation; 显著 significant; 相关性 correlation; 置信区间 confidence interval; 概率 probability; 分布 distribution; 统计 statistical; 假设 hypothesis,assumption
深度 depth; 厚度 thickness; 高度 height; 宽度 width; 长度 length; 面积 area; 体积 volume; 质量 mass,quality; 距离 distance; 比例 ratio,proportion
时间 time; 年份 year; 季节 season,seasonal; 地点,站点,样地 site,plot; 地区,区域 region,area; 国家 country,national; 全球 global,worldwide; 环境 environment,environmental; 资源 resource; 可持续 sustainable
增量,增益,收益 gain,benefit; 损失,减少,流失,损失 loss,lost,lose; 最大 largest,highest,maximum; 最小 smallest,lowest,minimum; 停止,结束 end,stop; 减缓 slow; 稳定 stable,stability; 波动 fluctuation; 阈值 threshold; 极限 limit
贡献 contribution; 应用 application; 理论 theory,theoretical; 概念 concept; 定义 definition,define; 框架 framework; 策略 strategy; 技术 technique,technology; 工具 tool; 标准 standard,criterion
参与者,被试,受试者 participant,subject; 专家 expert; 作者 author; 资助 funding; 付费,补贴 payment,subsidy; 燃料 fuel; 侵蚀 erosion; 秸秆 straw,residue; 微生物 microbial,microbe; 有机 organic
模型 model; 检验 test; 变量 variable; 系数 coefficient; 估计 estimate,estimation; 预测 prediction,predict,forecast; 过程 process; 结构 structure,structural; 系统 system; 函数 function
方程,公式 equation,formula; 指数 index,indices; 指标 indicator,metric,measure; 效应 effect; 偏差,偏倚 bias; 缺失 missing; 异质性 heterogeneity; 空间 spatial,space; 时间序列 time series; 树 tree
变化 change; 差异 difference; 关系 relation,relationship; 关联 association; 原因 cause,reason; 机制 mechanism; 因素 factor; 条件 condition; 影响 effect,influence,impact; 作用 role,effect
增加,提高,上升 increase,gain,rise,rose,grow,grew; 下降,降低 decrease,decline,fall,fell,reduce; 比较 compare,comparison; 选择 selection,choice,select; 控制 control; 干预 intervention; 暴露 exposure; 风险 risk; 疗效 efficacy; 治疗 treatment,therapy
患者,病人 patient; 人群 population; 亚组 subgroup; 结局,终点 outcome,endpoint; 基因表达 gene expression; 信号 signal; 通路 pathway; 激素 hormone; 代谢 metabolism,metabolic; 炎症 inflammation,inflammatory
残差 residual; 截距 intercept; 斜率 slope; 自由度 degrees of freedom; 似然 likelihood; 先验 prior; 后验 posterior; 贝叶斯 Bayesian; 抽样 sampling; 自助法 bootstrap
随机效应 random effect; 固定效应 fixed effect; 离群值,异常值 outlier; 噪声 noise; 交互作用,交互 interaction; 非线性 nonlinear,nonlinearity; 线性 linear; 协方差 covariance; 协变量 covariate; 过度离散 over-dispersion
力 force; 应力 stress; 应变 strain; 振动 vibration; 波 wave; 热 heat,thermal; 流体,流动 fluid,flow; 湍流 turbulence,turbulent; 摩擦 friction; 弹性 elastic,elasticity
结晶 crystallization; 相变 phase transition; 光谱 spectrum,spectra,spectroscopy; 合成 synthesis; 产率 yield; 溶解度 solubility; 酸 acid; 盐 salt; 金属 metal; 离子 ion
需求 demand; 供给 supply; 增长 growth; 通货膨胀 inflation; 利率 interest rate; 债务 debt; 消费 consumption,expenditure; 生产率 productivity; 不平等 inequality; 福利 welfare
身份 identity; 权力 power; 性别角色 gender role; 叙事 narrative; 文本分析 text analysis; 档案 archive; 战争 war; 革命 revolution; 民族 ethnic,nation; 公平 fairness,equity
泊松 Poisson; 二项 binomial; 正态 normal; 计数 count; 膨胀 inflated,inflation; 障碍 hurdle,barrier,disorder; 对数 logarithm,log; 链接,连接 link; 拟合 fit; 荟萃,元分析 meta-analysis
矩阵 matrix,matrices; 向量 vector; 插值 interpolation,interpolate; 传播 transmission,spread; 流行 epidemic,prevalence
`

const entries = WORDS.trim()
  .split(/[;\n]\s*/)
  .map((entry) => {
    const [chinese, ...english] = entry.split(' ')
    return { chinese: chinese.split(','), english: english.join(' ').split(',') }
  })

/** What else a word is called, in both languages; nothing when it is unknown here. */
export function otherNamesOf(word: string): string[] {
  const plain = word.toLowerCase()
  const exact = entries.filter(
    ({ chinese, english }) =>
      chinese.includes(plain) || english.some((name) => [name, `${name}s`].includes(plain)),
  )
  const parts = entries.filter(({ chinese }) =>
    chinese.some(
      (name) =>
        name.length > 1 && (word.includes(name) || (word.length > 1 && name.startsWith(word))),
    ),
  )
  return (exact.length ? exact : parts).flatMap(({ chinese, english }) => [...chinese, ...english])
}
