import { askToConfirm } from '../feedback/askToConfirm'

/** True when the user leaves although something is not synchronised yet. */
export const askToLeaveUnsynced = (): Promise<boolean> =>
  askToConfirm({
    title: '是否离开当前页面？',
    text: '你有未同步的内容，现在离开可能会丢失。',
    confirm: '离开',
  })
