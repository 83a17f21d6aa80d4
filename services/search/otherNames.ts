import { wordGroupsIn } from './wordPattern'

/** What people call things that the sample topics know by another name: first that name, then theirs. */
const NAMES = `
深度学习,AI,人工智能; 大语言模型,LLM,大模型,chatbot,聊天机器人; 事实一致性检测,幻觉,hallucination; 交通流量预测,拥堵预测,traffic prediction; 自动驾驶,无人驾驶,self-driving; 支付网络欺诈检测,信用卡诈骗,刷卡欺诈,credit card fraud; 气候变化,气候变暖,全球变暖,global warming
植物物种丰富度,植物多样性,plant diversity; 水分利用效率,省水,节水; 氮添加,施氮,氮肥,nitrogen fertiliser; 碳排放权交易,碳交易,碳市场,carbon trading,carbon market; 工业碳排放,减排,企业减排; 农户,农民; 农户收入,赚得,挣得,earn; 农村电商,电商进村,电商下乡; 返乡就业,回乡; 足式机器人复杂地形行走,机器人走路; 乡村旅游,民宿,农家乐; 女性参与村务决策,村干部
人口老龄化,老年人,老年,老人,older adults,older people,the elderly; 母亲重返职场,妈妈上班; 延迟退休,退休年龄,retirement age; 隔代照料,带孙子,爷爷奶奶,祖父母,grandparents; 社区养老服务中心,养老院,养老机构,nursing home; 数据跨境流动,数据传输,数据出境
青少年,孩子,young people; 孤独感,寂寞; 大学新生,大学生; 大学一年级课程,大学生; 学业成绩,学习成绩,exam results; 课程完成率,退课,dropout; 正念训练,冥想,meditation; 考试焦虑,考前焦虑,exam stress,exam nerves
血压,降压; 生育后女性,产后女性; 肠道屏障功能,肠道健康,gut health; 体重,减重,减肥,瘦身,变瘦,weight loss; 血糖控制,降糖,血糖; 主要心血管事件,心脏病发作,心梗,heart attack; 心血管事件,心脏病发作,心梗,heart attack; 家庭血压监测,在家量血压; 肿瘤,癌症,cancer; 总生存期,活多久,live longer; 电力价格,电价; 尿控功能,尿失禁,漏尿,incontinence; 心力衰竭,心衰; 心力衰竭住院率,心衰; COVID-19,新冠; 互联网使用,上网; 播期推迟,推迟播种; 量子计算,量子计算机; 运行稳定性,fall apart; 污水排放,污水处理厂,wastewater plant
睡眠障碍,失眠,insomnia; 阿尔茨海默病,老年痴呆; 照料者负担,家属负担,家人负担; 认知功能下降,记忆力下降,记性,memory loss; 雄激素剥夺治疗,ADT; 唐诗,唐代诗人,唐代诗歌
`

export const otherNames = new Map(wordGroupsIn(NAMES).map(([name, ...others]) => [name, others]))
