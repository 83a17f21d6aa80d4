/** The Chinese that the first page will say. */
const firstWords =
  '学术搜索头脑风暴深度研究我的文献我的文档添加' +
  '墨岚高效、透明、负责的研究助手未使用过创建' +
  '认证登录微信一键或者账号密码忘记请输入电子邮箱手机号码我已阅读并同意服务协议和隐私政策保持自动状态立即'

/**
 * Other systems have faces of their own. Here the parts of the shipped ones that the first page needs come
 * while the program starts; and `tokens.css` spares the search for the faces of the others.
 */
export function prepareLinuxFonts(): void {
  if (!navigator.userAgent.includes('Linux')) return
  document.documentElement.classList.add('linux')
  void document.fonts.load("1em 'Latin'")
  void document.fonts.load("1em 'Noto Sans SC Variable'", firstWords)
}
