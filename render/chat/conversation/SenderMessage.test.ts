import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { ChatTypeEnum } from '../chatRecords'
import { newMessage } from './chatMessage'
import SenderMessage from './SenderMessage.vue'

it.each([
  ['COMMON', 'List<String> 和 `<b>` 有**何**不同？', 'List<String> 和 <b> 有何不同？'],
  ['EXPLANATION', 'dt$ofp ~ dt$visits <b> x*y*z', 'dt$ofp ~ dt$visits <b> x*y*z'],
] as const)('shows all of a question of the type %s', (type, content, shown) => {
  const message = newMessage('user', { chat_type: ChatTypeEnum[type], content })
  const sent = mount(SenderMessage, { props: { message, addresses: new Map() } })
  expect(sent.text()).toBe(shown)
})
