import { anyOf } from './anyOf'

/** 能不能打 and 有没有 deny nothing, and neither does 多少. */
const NO_DENIAL = /(.)不\1|有没有|是否|[多至年]少|少[年数女儿]|不[同仅但只管论如久良]/g

const goneBefore = anyOf`
  (?:不再?|没有?|未|停止?|戒掉?|禁止?|减少|少|取消|去掉|除去|限制|缺[乏少]|放弃|远离)[^，,。的对 ]{0,2}$
  \b(?:no|not|without|less|fewer|never|n['’]t|(?:stop|quit|avoid|ban|remov|restrict|skip|drop|limit|cut)\w*|(?:tak|giv|cut)\w+ (?:away|up|out|down on|back on)|(?:lack|absence) of|com\w+ off)(?: (?:\w+ing|the|an?|all|any|their|to|use|of|on))* $`
const goneAfter = anyOf`
  ^(?:的?(?:减少|缺乏|缺失|不足|停止)|停|断|戒|取消|后?停药)
  ^ (?:ban|withdrawal|cessation|restriction)s?\b`

/** A thing in a question with the words that say it is gone, or done less; the thing alone where there are none. */
export function withAbsence(question: string, start: number, end: number): string {
  const before = question.slice(0, start).replace(NO_DENIAL, (word) => '，'.repeat(word.length))
  const [told = ''] = goneBefore.exec(before) ?? []
  const [toldAfter = ''] = goneAfter.exec(question.slice(end)) ?? []
  return question.slice(start - told.length, end + toldAfter.length)
}
