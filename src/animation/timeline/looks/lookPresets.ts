import type { EffectLook } from '#animation/document';

/** The looks in the order of their cards. */
export const lookPresets: readonly EffectLook[] = [
  {
    id: 'neon',
    label: 'Неоновый пульс',
    steps: [
      ['outline', { width: 3, color: '#acf8ff' }],
      ['glow', { color: '#1fcfff', radius: [6, 20, 6], strength: [90, 250, 90] }],
    ],
  },
  {
    id: 'gold',
    label: 'Жидкое золото',
    steps: [
      ['duotone', { dark: '#773512', light: '#ffe67f' }],
      ['light-sweep', { progress: [-60, 160], intensity: 90, width: 36 }],
      ['light-glow', { radius: 9, intensity: 95 }],
    ],
  },
  {
    id: 'aurora',
    label: 'Северное сияние',
    steps: [
      ['tritone', { dark: '#26105a', mid: '#518bde', light: '#83ffd4' }],
      ['hue', { angle: [36, -18, 36] }],
      ['light-glow', { threshold: 20, radius: 10, intensity: [60, 145, 60] }],
    ],
  },
  {
    id: 'glitch',
    label: 'Сбой сигнала',
    steps: [
      ['glitch', { amount: [0, 36, 0], phase: [0, 360] }],
      ['chromatic', { amount: [0, 5, 0] }],
    ],
  },
  {
    id: 'frost',
    label: 'Ледяное утро',
    steps: [
      ['white-balance', { temperature: [-30, -78, -30] }],
      ['bevel', { depth: 6, angle: [-135, 225] }],
      ['soft-focus', { amount: 38 }],
    ],
  },
  {
    id: 'haze',
    label: 'Горячий свет',
    steps: [
      ['curves', { shadows: 15, highlights: 90 }],
      ['white-balance', { temperature: [50, 95, 50] }],
      ['displacement', { amount: 5, phase: [0, 4] }],
    ],
  },
  {
    id: 'prism',
    label: 'Призма RGB',
    steps: [
      ['contrast', { amount: 125 }],
      ['chromatic', { amount: [2, 12, 2], angle: [-180, 180] }],
    ],
  },
  {
    id: 'candy',
    label: 'Голограмма',
    steps: [
      ['hue', { angle: [0, 360] }],
      ['light-sweep', { progress: [-60, 160], width: 40, color: '#ffddff' }],
      ['light-glow', { radius: 8, intensity: 120 }],
    ],
  },
  {
    id: 'sticker',
    label: 'Парящий стикер',
    steps: [
      ['outline', { width: 6 }],
      ['shadow', { x: 0, y: [3, 18, 3], radius: [1, 8, 1], color: '#090417' }],
    ],
  },
  {
    id: 'paper',
    label: 'Цветная печать',
    steps: [
      ['posterize', { levels: 5 }],
      ['duotone', { dark: '#412b9a', light: '#ff7589' }],
      ['grain', { amount: 30, seed: [1, 30] }],
    ],
  },
  {
    id: 'silver',
    label: 'Серебряный блеск',
    steps: [
      ['grayscale', {}],
      ['contrast', { amount: 165 }],
      ['light-sweep', { progress: [-40, 140], width: 24, intensity: 85 }],
    ],
  },
  {
    id: 'ripple',
    label: 'Рябь на воде',
    steps: [
      ['displacement', { amount: [2, 18, 2], size: 65, phase: [0, 4] }],
      ['chromatic', { amount: [1, 3, 1], angle: 90 }],
    ],
  },
  {
    id: 'film',
    label: 'Старая плёнка',
    steps: [
      ['sepia', { amount: 86 }],
      ['levels', { gamma: [0.95, 1.2, 0.95], outputBlack: 20, outputWhite: 243 }],
      ['grain', { amount: 22, seed: [1, 40] }],
    ],
  },
  {
    id: 'sunrise',
    label: 'Рассвет',
    steps: [
      ['color-balance', { midtonesRed: [-16, 32], midtonesBlue: [15, -26] }],
      ['exposure', { exposure: [-1, 0.65] }],
      ['light-glow', { color: '#ffb648', blend: 65, threshold: 25 }],
    ],
  },
  {
    id: 'focus',
    label: 'В фокусе',
    steps: [
      ['blur', { radius: [18, 4, 0] }],
      ['saturation', { amount: [0, 80, 110] }],
    ],
  },
  {
    id: 'trail',
    label: 'Шлейф',
    steps: [
      ['directional-smear', { length: [0, 36, 0], angle: -25 }],
      ['chromatic', { amount: [0, 7, 0], angle: -25 }],
    ],
  },
];
