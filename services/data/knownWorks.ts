/**
 * Bibliographic facts of well-known works, so that the examples which the search pages offer find
 * something. Only true facts belong here.
 */
export interface KnownWork {
  /** The topic among whose papers the work is cited. */
  topic: string
  type?: 'Journal Article' | 'Proceedings Article'
  title: string
  authors: string[]
  journal: string
  date: string
  volume?: string
  issue?: string
  page?: string
  doi: string
  arxiv?: string
  pmid?: string
  pmcid?: string
  /** DOIs of other known works among its references. */
  cites?: string[]
  keywords: string[]
  /** What the work is about, in our words: its abstract belongs to its authors. */
  note: string
}

const names = (text: string) => text.split(', ')

export const knownWorks: KnownWork[] = [
  {
    topic: 'graph-learning',
    title: 'Deep learning',
    authors: names('Yann LeCun, Yoshua Bengio, Geoffrey Hinton'),
    journal: 'Nature',
    date: '2015-05-28',
    volume: '521',
    issue: '7553',
    page: '436-444',
    doi: '10.1038/nature14539',
    cites: ['10.1162/neco.1997.9.8.1735'],
    keywords: ['deep learning', 'neural network', 'machine learning'],
    note: 'A review of deep learning: how networks of many layers learn representations of data by backpropagation, and what convolutional and recurrent networks have achieved in images, speech and text.',
  },
  {
    topic: 'language-models',
    type: 'Proceedings Article',
    title: 'Attention Is All You Need',
    authors: names(
      'Ashish Vaswani, Noam Shazeer, Niki Parmar, Jakob Uszkoreit, Llion Jones, Aidan N. Gomez, Łukasz Kaiser, Illia Polosukhin',
    ),
    journal: 'Advances in Neural Information Processing Systems',
    date: '2017-06-12',
    volume: '30',
    page: '5998-6008',
    doi: '10.48550/arXiv.1706.03762',
    arxiv: '1706.03762',
    cites: ['10.1162/neco.1997.9.8.1735', '10.1109/CVPR.2016.90'],
    keywords: ['transformer', 'attention', 'machine translation'],
    note: 'Introduces the Transformer, a sequence model built on attention alone, without recurrence or convolution, and applies it to machine translation and parsing.',
  },
  {
    topic: 'language-models',
    type: 'Proceedings Article',
    title: 'BERT: Pre-training of Deep Bidirectional Transformers for Language Understanding',
    authors: names('Jacob Devlin, Ming-Wei Chang, Kenton Lee, Kristina Toutanova'),
    journal: 'Proceedings of NAACL-HLT',
    date: '2019-06-02',
    page: '4171-4186',
    doi: '10.18653/v1/N19-1423',
    arxiv: '1810.04805',
    cites: ['10.48550/arXiv.1706.03762'],
    keywords: ['language model', 'pre-training', 'natural language processing'],
    note: 'Presents a language model that is pre-trained on both left and right context and then fine-tuned for many tasks with one additional output layer.',
  },
  {
    topic: 'language-models',
    title: 'Long Short-Term Memory',
    authors: names('Sepp Hochreiter, Jürgen Schmidhuber'),
    journal: 'Neural Computation',
    date: '1997-11-15',
    volume: '9',
    issue: '8',
    page: '1735-1780',
    doi: '10.1162/neco.1997.9.8.1735',
    keywords: ['recurrent neural network', 'machine learning'],
    note: 'Describes a recurrent network whose gated memory cells carry errors over long time lags, so that it learns dependencies which earlier recurrent networks could not.',
  },
  {
    topic: 'medical-imaging',
    type: 'Proceedings Article',
    title: 'Deep Residual Learning for Image Recognition',
    authors: names('Kaiming He, Xiangyu Zhang, Shaoqing Ren, Jian Sun'),
    journal: 'IEEE Conference on Computer Vision and Pattern Recognition',
    date: '2016-06-27',
    page: '770-778',
    doi: '10.1109/CVPR.2016.90',
    arxiv: '1512.03385',
    cites: ['10.1162/neco.1997.9.8.1735'],
    keywords: ['deep learning', 'image recognition', 'residual network'],
    note: 'Shows that very deep networks can be trained when their layers learn residual functions with reference to their inputs, and evaluates them on image recognition.',
  },
  {
    topic: 'medical-imaging',
    type: 'Proceedings Article',
    title: 'U-Net: Convolutional Networks for Biomedical Image Segmentation',
    authors: names('Olaf Ronneberger, Philipp Fischer, Thomas Brox'),
    journal: 'Medical Image Computing and Computer-Assisted Intervention',
    date: '2015-10-05',
    page: '234-241',
    doi: '10.1007/978-3-319-24574-4_28',
    arxiv: '1505.04597',
    keywords: ['image segmentation', 'convolutional neural network', 'medical imaging'],
    note: 'Proposes a network with a contracting and an expanding path and strong data augmentation, which segments biomedical images from few annotated samples.',
  },
  {
    topic: 'medical-imaging',
    title: 'ImageNet Classification with Deep Convolutional Neural Networks',
    authors: names('Alex Krizhevsky, Ilya Sutskever, Geoffrey E. Hinton'),
    journal: 'Communications of the ACM',
    date: '2017-05-24',
    volume: '60',
    issue: '6',
    page: '84-90',
    doi: '10.1145/3065386',
    keywords: ['deep learning', 'convolutional neural network', 'image classification'],
    note: 'Trains a large convolutional network on graphics processors to sort over a million images into a thousand classes.',
  },
  {
    topic: 'graph-learning',
    type: 'Proceedings Article',
    title: 'Semi-Supervised Classification with Graph Convolutional Networks',
    authors: names('Thomas N. Kipf, Max Welling'),
    journal: 'International Conference on Learning Representations',
    date: '2017-04-24',
    doi: '10.48550/arXiv.1609.02907',
    arxiv: '1609.02907',
    keywords: ['graph neural network', 'semi-supervised learning'],
    note: 'Introduces a graph convolutional network that labels the nodes of a graph from few examples and scales linearly with the number of edges.',
  },
  {
    topic: 'graph-learning',
    type: 'Proceedings Article',
    title: 'Graph Attention Networks',
    authors: names(
      'Petar Veličković, Guillem Cucurull, Arantxa Casanova, Adriana Romero, Pietro Liò, Yoshua Bengio',
    ),
    journal: 'International Conference on Learning Representations',
    date: '2018-04-30',
    doi: '10.48550/arXiv.1710.10903',
    arxiv: '1710.10903',
    cites: ['10.48550/arXiv.1609.02907', '10.48550/arXiv.1706.03762'],
    keywords: ['graph neural network', 'attention'],
    note: 'Lets each node of a graph weigh its neighbours by attention, without costly matrix operations and without knowing the whole graph beforehand.',
  },
  {
    topic: 'graph-learning',
    type: 'Proceedings Article',
    title: 'Neural Ordinary Differential Equations',
    authors: names('Ricky T. Q. Chen, Yulia Rubanova, Jesse Bettencourt, David Duvenaud'),
    journal: 'Advances in Neural Information Processing Systems',
    date: '2018-12-03',
    volume: '31',
    doi: '10.48550/arXiv.1806.07366',
    arxiv: '1806.07366',
    cites: ['10.1109/CVPR.2016.90'],
    keywords: ['deep learning', 'differential equations'],
    note: 'Describes the hidden state of a network by a differential equation and leaves its output to a solver, in place of a fixed number of layers.',
  },
  {
    topic: 'graph-learning',
    type: 'Proceedings Article',
    title: 'Interpretable Predictions of Tree-based Ensembles via Actionable Feature Tweaking',
    authors: names('Gabriele Tolomei, Fabrizio Silvestri, Andrew Haines, Mounia Lalmas'),
    journal:
      'Proceedings of the 23rd ACM SIGKDD International Conference on Knowledge Discovery and Data Mining',
    date: '2017-08-13',
    page: '465-474',
    doi: '10.1145/3097983.3098039',
    cites: ['10.1023/A:1010933404324'],
    keywords: ['machine learning', 'ensemble', 'interpretability'],
    note: 'Finds the smallest changes to the features of an example that make an ensemble of trees decide otherwise.',
  },
  {
    topic: 'graph-learning',
    type: 'Proceedings Article',
    title: 'The Chameleon Attack: Manipulating Content Display in Online Social Media',
    authors: names('Aviad Elyashar, Sagi Uziel, Abigail Paradise, Rami Puzis'),
    journal: 'Proceedings of The Web Conference 2020',
    date: '2020-04-20',
    doi: '10.1145/3366423.3380165',
    keywords: ['social media', 'security'],
    note: 'Shows how a post in a social network can change what it displays after people have reacted to it.',
  },
  {
    topic: 'graph-learning',
    title: 'Random Forests',
    authors: names('Leo Breiman'),
    journal: 'Machine Learning',
    date: '2001-10-01',
    volume: '45',
    issue: '1',
    page: '5-32',
    doi: '10.1023/A:1010933404324',
    keywords: ['machine learning', 'classification', 'ensemble'],
    note: 'Defines random forests, ensembles of tree predictors grown on random samples and features, and relates their error to the strength and correlation of the trees.',
  },
  {
    topic: 'robot-learning',
    title: 'Human-level control through deep reinforcement learning',
    authors: names(
      'Volodymyr Mnih, Koray Kavukcuoglu, David Silver, Andrei A. Rusu, Joel Veness, Marc G. Bellemare, Alex Graves, Martin Riedmiller, Andreas K. Fidjeland, Georg Ostrovski, Stig Petersen, Charles Beattie, Amir Sadik, Ioannis Antonoglou, Helen King, Dharshan Kumaran, Daan Wierstra, Shane Legg, Demis Hassabis',
    ),
    journal: 'Nature',
    date: '2015-02-26',
    volume: '518',
    issue: '7540',
    page: '529-533',
    doi: '10.1038/nature14236',
    keywords: ['reinforcement learning', 'deep learning'],
    note: 'An agent that joins reinforcement learning with a deep network learns to play many video games from the screen alone.',
  },
  {
    topic: 'robot-learning',
    title:
      'A general reinforcement learning algorithm that masters chess, shogi, and Go through self-play',
    authors: names(
      'David Silver, Thomas Hubert, Julian Schrittwieser, Ioannis Antonoglou, Matthew Lai, Arthur Guez, Marc Lanctot, Laurent Sifre, Dharshan Kumaran, Thore Graepel, Timothy Lillicrap, Karen Simonyan, Demis Hassabis',
    ),
    journal: 'Science',
    date: '2018-12-07',
    volume: '362',
    issue: '6419',
    page: '1140-1144',
    doi: '10.1126/science.aar6404',
    keywords: ['reinforcement learning', 'self-play'],
    note: 'One algorithm, given only the rules, teaches itself three board games by playing against itself and beats the strongest programs in each.',
  },
  {
    topic: 'federated-learning',
    type: 'Proceedings Article',
    title: 'Communication-Efficient Learning of Deep Networks from Decentralized Data',
    authors: names(
      'H. Brendan McMahan, Eider Moore, Daniel Ramage, Seth Hampson, Blaise Agüera y Arcas',
    ),
    journal: 'International Conference on Artificial Intelligence and Statistics',
    date: '2017-04-20',
    page: '1273-1282',
    doi: '10.48550/arXiv.1602.05629',
    arxiv: '1602.05629',
    keywords: ['federated learning', 'machine learning'],
    note: 'Proposes federated learning: data stay on the devices, which train a shared model by averaging their local updates.',
  },
  {
    topic: 'gene-editing',
    title: 'A Programmable Dual-RNA–Guided DNA Endonuclease in Adaptive Bacterial Immunity',
    authors: names(
      'Martin Jinek, Krzysztof Chylinski, Ines Fonfara, Michael Hauer, Jennifer A. Doudna, Emmanuelle Charpentier',
    ),
    journal: 'Science',
    date: '2012-08-17',
    volume: '337',
    issue: '6096',
    page: '816-821',
    doi: '10.1126/science.1225829',
    pmid: '22745249',
    keywords: ['CRISPR', 'gene editing'],
    note: 'Shows that the enzyme Cas9 is guided by two RNA molecules to cut matching DNA, and that a single engineered guide can direct it to chosen sites.',
  },
  {
    topic: 'gene-editing',
    title: 'Molecular Structure of Nucleic Acids: A Structure for Deoxyribose Nucleic Acid',
    authors: names('J. D. Watson, F. H. C. Crick'),
    journal: 'Nature',
    date: '1953-04-25',
    volume: '171',
    issue: '4356',
    page: '737-738',
    doi: '10.1038/171737a0',
    pmid: '13054692',
    keywords: ['DNA', 'genetics'],
    note: 'Proposes the double helix as the structure of DNA.',
  },
  {
    topic: 'quantum-computing',
    title: 'Nanometre-scale thermometry in a living cell',
    authors: names(
      'G. Kucsko, P. C. Maurer, N. Y. Yao, M. Kubo, H. J. Noh, P. K. Lo, H. Park, M. D. Lukin',
    ),
    journal: 'Nature',
    date: '2013-08-01',
    volume: '500',
    issue: '7460',
    page: '54-58',
    doi: '10.1038/nature12373',
    keywords: ['thermometry', 'nitrogen-vacancy centre', 'nanodiamond'],
    note: 'Uses the quantum states of colour centres in diamond nanocrystals to measure temperature inside single cells.',
  },
  {
    topic: 'perovskite-cells',
    title: 'Organometal Halide Perovskites as Visible-Light Sensitizers for Photovoltaic Cells',
    authors: names('Akihiro Kojima, Kenjiro Teshima, Yasuo Shirai, Tsutomu Miyasaka'),
    journal: 'Journal of the American Chemical Society',
    date: '2009-05-06',
    volume: '131',
    issue: '17',
    page: '6050-6051',
    doi: '10.1021/ja809598r',
    keywords: ['perovskite solar cell', 'photovoltaics'],
    note: 'Reports photoelectrochemical cells in which two lead halide perovskites sensitise titanium dioxide to visible light.',
  },
  {
    topic: 'microplastics',
    title: 'Lost at Sea: Where Is All the Plastic?',
    authors: names(
      'Richard C. Thompson, Ylva Olsen, Richard P. Mitchell, Anthony Davis, Steven J. Rowland, Anthony W. G. John, Daniel McGonigle, Andrea E. Russell',
    ),
    journal: 'Science',
    date: '2004-05-07',
    volume: '304',
    issue: '5672',
    page: '838',
    doi: '10.1126/science.1094559',
    keywords: ['microplastics', 'marine pollution'],
    note: 'Finds microscopic plastic fragments and fibres in sediments and in archived plankton samples and shows that they have become more frequent.',
  },
  {
    topic: 'covid-19',
    title: 'Safety and Efficacy of the BNT162b2 mRNA Covid-19 Vaccine',
    authors: names(
      'Fernando P. Polack, Stephen J. Thomas, Nicholas Kitchin, Judith Absalon, Alejandra Gurtman, Stephen Lockhart, John L. Perez, Gonzalo Pérez Marc, Edson D. Moreira, Cristiano Zerbini, Ruth Bailey, Kena A. Swanson, Satrajit Roychoudhury, Kenneth Koury, Ping Li, Warren V. Kalina, David Cooper, Robert W. Frenck, Laura L. Hammitt, Özlem Türeci, Haylene Nell, Axel Schaefer, Serhat Ünal, Dina B. Tresnan, Susan Mather, Philip R. Dormitzer, Uğur Şahin, Kathrin U. Jansen, William C. Gruber',
    ),
    journal: 'New England Journal of Medicine',
    date: '2020-12-31',
    volume: '383',
    issue: '27',
    page: '2603-2615',
    doi: '10.1056/NEJMoa2034577',
    pmid: '33301246',
    pmcid: 'PMC7745181',
    keywords: ['COVID-19', 'vaccine', 'mRNA vaccine', 'randomized controlled trial'],
    note: 'A placebo-controlled trial of two doses of an mRNA vaccine against Covid-19 in persons 16 years of age or older.',
  },
  {
    topic: 'covid-19',
    title: 'Clinical features of patients infected with 2019 novel coronavirus in Wuhan, China',
    authors: names(
      'Chaolin Huang, Yeming Wang, Xingwang Li, Lili Ren, Jianping Zhao, Yi Hu, Li Zhang, Guohui Fan, Jiuyang Xu, Xiaoying Gu, Zhenshun Cheng, Ting Yu, Jiaan Xia, Yuan Wei, Wenjuan Wu, Xuelei Xie, Wen Yin, Hui Li, Min Liu, Yan Xiao, Hong Gao, Li Guo, Jungang Xie, Guangfa Wang, Rongmeng Jiang, Zhancheng Gao, Qi Jin, Jianwei Wang, Bin Cao',
    ),
    journal: 'The Lancet',
    date: '2020-02-15',
    volume: '395',
    issue: '10223',
    page: '497-506',
    doi: '10.1016/S0140-6736(20)30183-5',
    pmid: '31986264',
    pmcid: 'PMC7159299',
    keywords: ['COVID-19', 'SARS-CoV-2', 'pneumonia'],
    note: 'Describes the symptoms, laboratory findings and outcomes of the first patients admitted to hospital with the disease later named COVID-19.',
  },
  {
    topic: 'covid-19',
    title:
      'Characteristics of and Important Lessons From the Coronavirus Disease 2019 (COVID-19) Outbreak in China',
    authors: names('Zunyou Wu, Jennifer M. McGoogan'),
    journal: 'JAMA',
    date: '2020-04-07',
    volume: '323',
    issue: '13',
    page: '1239-1242',
    doi: '10.1001/jama.2020.2648',
    pmid: '32091533',
    keywords: ['COVID-19', 'epidemiology'],
    note: 'Summarises what a national report on the first months of the COVID-19 epidemic found and what other countries can learn from it.',
  },
  {
    topic: 'cardiovascular-disease',
    title: 'The PRISMA 2020 statement: an updated guideline for reporting systematic reviews',
    authors: names(
      'Matthew J. Page, Joanne E. McKenzie, Patrick M. Bossuyt, Isabelle Boutron, Tammy C. Hoffmann, Cynthia D. Mulrow, Larissa Shamseer, Jennifer M. Tetzlaff, Elie A. Akl, Sue E. Brennan, Roger Chou, Julie Glanville, Jeremy M. Grimshaw, Asbjørn Hróbjartsson, Manoj M. Lalu, Tianjing Li, Elizabeth W. Loder, Evan Mayo-Wilson, Steve McDonald, Luke A. McGuinness, Lesley A. Stewart, James Thomas, Andrea C. Tricco, Vivian A. Welch, Penny Whiting, David Moher',
    ),
    journal: 'BMJ',
    date: '2021-03-29',
    volume: '372',
    page: 'n71',
    doi: '10.1136/bmj.n71',
    pmid: '33782057',
    pmcid: 'PMC8005924',
    keywords: ['systematic review', 'meta-analysis', 'guideline'],
    note: 'Presents the updated checklist and flow diagrams with which authors of systematic reviews report why a review was done, how, and what it found.',
  },
  {
    topic: 'lung-cancer',
    title: 'Hallmarks of Cancer: The Next Generation',
    authors: names('Douglas Hanahan, Robert A. Weinberg'),
    journal: 'Cell',
    date: '2011-03-04',
    volume: '144',
    issue: '5',
    page: '646-674',
    doi: '10.1016/j.cell.2011.02.013',
    pmid: '21376230',
    keywords: ['Neoplasms', 'tumour biology', 'cancer'],
    note: 'Orders the biology of cancer by the capabilities that tumours acquire on their way to malignancy and adds newly recognised ones.',
  },
]

/**
 * Identifiers that the import dialog offers as examples. Nothing is known here of their works, so
 * their records say just that.
 */
export const unknownWorks: Pick<Partial<KnownWork>, 'doi' | 'pmid'>[] = [
  { doi: '10.1038/s41522-018-0073-2' },
  { pmid: '34234088' },
]

/** The same for the identifiers that the medical search offers as examples. */
export const unknownArticles: { pmid?: string; pmcid?: string; cnssn?: string }[] = [
  { pmid: '35678901' },
  { pmid: '34567890' },
  { pmcid: 'PMC8765432' },
  { pmcid: 'PMC7654321' },
  ...['11-1895/R', '11-2137/R', '11-2138/R', '11-2139/R', '11-2140/R'].map((cnssn) => ({ cnssn })),
]

/** The same for the registration numbers that the trial search offers. */
export const unknownTrials = [
  'ChiCTR2100045678',
  'NCT04924283',
  'ChiCTR2000034567',
  'NCT04567017',
  'ChiCTR1900025678',
  'NCT04123456',
]

export const unknownTitle = '示例记录：本机示例服务没有这条记录的资料'
