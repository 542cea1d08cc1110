import type { EffectDefinition } from '../EffectDefinition';
import { number } from './parameters';

/** Correction of light and colour. */
export const colorCorrectionEffects = [
  {
    type: 'levels',
    label: 'Уровни',
    category: 'Цвет',
    description: 'Входные и выходные точки чёрного и белого, гамма полутонов. RGB-диапазон 0–255 с отсечением.',
    aeName: 'Levels',
    parameters: [
      number('inputBlack', 'Входной чёрный', 0, 0, 255),
      number('inputWhite', 'Входной белый', 255, 0, 255),
      number('gamma', 'Гамма', 1.1, 0.1, 10, '', 0.01),
      number('outputBlack', 'Выходной чёрный', 0, 0, 255),
      number('outputWhite', 'Выходной белый', 255, 0, 255),
    ],
  },
  {
    type: 'exposure',
    label: 'Экспозиция',
    category: 'Цвет',
    description: 'Экспозиция в ступенях, смещение и гамма. Вычисления в линейном свете с сохранением прозрачности.',
    aeName: 'Exposure',
    parameters: [
      number('exposure', 'Экспозиция', 0.5, -10, 10, 'EV', 0.05),
      number('offset', 'Смещение', 0, -1, 1, '', 0.01),
      number('gamma', 'Гамма коррекции', 1, 0.1, 10, '', 0.01),
    ],
  },
  {
    type: 'channel-mixer',
    label: 'Микшер каналов',
    category: 'Цвет',
    description:
      'Смешивает исходные RGB-каналы матрицей коэффициентов и добавляет постоянную поправку к каждому выходному каналу.',
    aeName: 'Channel Mixer',
    parameters: [
      number('redRed', 'Красный ← красный', 100, -200, 200, '%'),
      number('redGreen', 'Красный ← зелёный', 10, -200, 200, '%'),
      number('redBlue', 'Красный ← синий', 0, -200, 200, '%'),
      number('redConstant', 'Красный: константа', 0, -100, 100, '%'),
      number('greenRed', 'Зелёный ← красный', 0, -200, 200, '%'),
      number('greenGreen', 'Зелёный ← зелёный', 100, -200, 200, '%'),
      number('greenBlue', 'Зелёный ← синий', 0, -200, 200, '%'),
      number('greenConstant', 'Зелёный: константа', 0, -100, 100, '%'),
      number('blueRed', 'Синий ← красный', 0, -200, 200, '%'),
      number('blueGreen', 'Синий ← зелёный', 0, -200, 200, '%'),
      number('blueBlue', 'Синий ← синий', 100, -200, 200, '%'),
      number('blueConstant', 'Синий: константа', 0, -100, 100, '%'),
    ],
  },
  {
    type: 'color-balance',
    label: 'Цветовой баланс',
    category: 'Цвет',
    description: 'Независимая коррекция RGB в тенях, полутонах и светах с плавными переходами между диапазонами.',
    aeName: 'Color Balance',
    parameters: [
      number('shadowsRed', 'Тени: красный', 0, -100, 100, '%'),
      number('shadowsGreen', 'Тени: зелёный', 0, -100, 100, '%'),
      number('shadowsBlue', 'Тени: синий', 0, -100, 100, '%'),
      number('midtonesRed', 'Полутона: красный', 12, -100, 100, '%'),
      number('midtonesGreen', 'Полутона: зелёный', 0, -100, 100, '%'),
      number('midtonesBlue', 'Полутона: синий', -8, -100, 100, '%'),
      number('highlightsRed', 'Света: красный', 0, -100, 100, '%'),
      number('highlightsGreen', 'Света: зелёный', 0, -100, 100, '%'),
      number('highlightsBlue', 'Света: синий', 0, -100, 100, '%'),
    ],
  },
] as const satisfies readonly EffectDefinition[];
