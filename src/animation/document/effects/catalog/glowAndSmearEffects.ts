import type { EffectDefinition } from '../EffectDefinition';
import { color, number } from './parameters';

/** A glow that comes from the light parts, and a smear along any direction. */
export const glowAndSmearEffects = [
  {
    type: 'light-glow',
    label: 'Световое свечение',
    category: 'Свет и тень',
    description:
      'Создаёт мягкое свечение от светлых участков. Порог выбирает источники света, смешивание меняет цвет ореола.',
    aeName: 'Glow',
    parameters: [
      number('threshold', 'Порог яркости', 45, 0, 100, '%'),
      number('radius', 'Радиус', 12, 0, 64, 'px', 0.5),
      number('intensity', 'Интенсивность', 125, 0, 500, '%'),
      number('blend', 'Смешивание цвета', 0, 0, 100, '%'),
      color('color', 'Цвет', '#64b5ff'),
    ],
  },
  {
    type: 'directional-smear',
    label: 'Направленное размытие',
    category: 'Размытие',
    description: 'Размывает вдоль выбранного угла с симметричным усреднением и сохранением прозрачности.',
    aeName: 'Directional Blur',
    parameters: [number('length', 'Длина', 24, 0, 128, 'px', 0.5), number('angle', 'Направление', 0, -180, 180, '°')],
  },
] as const satisfies readonly EffectDefinition[];
