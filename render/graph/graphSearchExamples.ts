export type ExampleKind = 'doi' | 'title'

export const graphSearchExamples: Record<ExampleKind, string[]> = {
  doi: [
    '10.1145/3366423.3380165',
    '10.1038/nature14539',
    '10.1109/CVPR.2016.90',
    '10.48550/arXiv.1810.04805',
    '10.1145/3097983.3098039',
  ],
  title: [
    'Attention Is All You Need',
    'Deep Residual Learning for Image Recognition',
    'BERT: Pre-training of Deep Bidirectional Transformers',
    'Graph Attention Networks',
    'Neural Ordinary Differential Equations',
  ],
}
