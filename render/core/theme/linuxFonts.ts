/** The Chinese that the first page will say. */
const firstWords =
  '学术搜索头脑风暴深度研究我的文献我的文档添加' +
  '墨岚高效、透明、负责的研究助手未使用过创建' +
  '认证登录微信一键或者账号密码忘记请输入电子邮箱手机号码我已阅读并同意服务协议和隐私政策保持自动状态立即'

/** Of those in `tokens.css`, the ones that Linux may have. */
const chineseFaces = ['Noto Sans CJK SC', 'Source Han Sans SC']

let firstFonts: Promise<unknown> = Promise.resolve()

/**
 * Other systems have faces of their own. Here the Latin face comes while the program starts, and where no
 * Chinese one is installed the parts of the shipped one that the first page needs; and `tokens.css` spares
 * the search for the faces of the others.
 */
export function prepareLinuxFonts(): void {
  if (!navigator.userAgent.includes('Linux')) return
  document.documentElement.classList.add('linux')
  firstFonts = Promise.allSettled([
    document.fonts.load("1em 'Latin'"),
    anyInstalled(chineseFaces).catch(loadShippedFace),
  ])
}

/** Settles when the first page can be drawn with all its text. */
export const firstFontsReady = () => firstFonts

const anyInstalled = (faces: string[]) =>
  Promise.any(faces.map((name) => new FontFace(name, `local('${name}')`).load()))

/** It is cut into slices by character range, which the browser loads as their characters come up. */
async function loadShippedFace() {
  await import('@fontsource-variable/noto-sans-sc/index.css')
  await document.fonts.load("1em 'Noto Sans SC Variable'", firstWords)
}
