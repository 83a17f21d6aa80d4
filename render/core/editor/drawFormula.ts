/** The formula engine is large: it comes with the first formula. */
export async function drawFormula(
  dom: HTMLElement,
  latex: string,
  displayMode: boolean,
): Promise<void> {
  dom.textContent = latex
  const [{ default: katex }] = await Promise.all([
    import('katex'),
    import('katex/dist/katex.min.css'),
  ])
  try {
    katex.render(latex, dom, {
      displayMode,
      throwOnError: false,
      errorColor: 'var(--danger)',
      output: 'html',
      strict: 'ignore',
      maxSize: 50,
    })
  } catch (error) {
    console.error('公式无法显示:', error)
    dom.textContent = latex
    dom.classList.add('formula-error')
  }
}
