export const exampleFormulas = [
  { name: 'Quadratic', formula: String.raw`x = \frac{-b \pm \sqrt{b^2-4ac}}{2a}` },
  {
    name: "Maxwell's",
    formula: String.raw`\nabla \times \vec{\mathbf{E}} = -\frac{\partial \vec{\mathbf{B}}}{\partial t}`,
  },
  {
    name: 'Piecewise',
    formula: String.raw`f(x) = \begin{cases} x^2 & \text{if } x \geq 0 \\ -x & \text{if } x < 0 \end{cases}`,
  },
  { name: 'Integral', formula: String.raw`\int_{-\infty}^{\infty} e^{-x^2} dx = \sqrt{\pi}` },
  { name: 'Matrix', formula: String.raw`\begin{bmatrix} a & b \\ c & d \end{bmatrix}` },
  { name: 'Sum', formula: String.raw`\sum_{i=1}^{n} i = \frac{n(n+1)}{2}` },
]
