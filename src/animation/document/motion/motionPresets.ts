import { type AnimatableProperty, animatableProperties } from '../project/AnimationProject';
import { motionCurves } from './motionCurves';

/** A movement with a name that can be put on any layer. Its texts are Russian and translated when shown. */
export interface MotionPreset {
  id: string;
  name: string;
  category: 'motion' | 'entrance' | 'exit';
  description: string;
  /** The properties that it keys. */
  properties: readonly AnimatableProperty[];
  /** It ends as it begins and can be repeated. */
  loop: boolean;
}

/** All motion presets, in the order in which lists show them. */
export const motionPresets: readonly MotionPreset[] = [
  preset('float', 'motion', 'Парение', 'Плавное движение вверх и вниз.'),
  preset('pulse', 'motion', 'Пульсация', 'Ритмичное увеличение и возврат к исходному размеру.'),
  preset('rotate', 'motion', 'Вращение', 'Полный оборот с постоянной скоростью.'),
  preset('swing', 'motion', 'Качание', 'Наклон из стороны в сторону вокруг опорной точки.'),
  preset('shake', 'motion', 'Тряска', 'Быстрые горизонтальные колебания с затуханием.'),
  preset('bounce', 'motion', 'Отскок', 'Три прыжка с уменьшающейся высотой.'),
  preset('orbit', 'motion', 'Орбита', 'Замкнутая круговая траектория, начинающаяся в исходной позиции.'),
  preset('heartbeat', 'motion', 'Сердцебиение', 'Два быстрых удара масштаба и пауза.'),
  preset('breathe', 'motion', 'Дыхание', 'Мягкое растяжение по вертикали с небольшим расширением.'),
  preset('elastic', 'motion', 'Пружина', 'Растяжение и сжатие с затухающими колебаниями.'),
  preset('flip', 'motion', 'Переворот', 'Зеркальный переворот по горизонтали и обратно.'),
  preset('fade', 'motion', 'Мерцание', 'Плавное появление и исчезновение в каждом цикле.'),
  preset('fade-in', 'entrance', 'Проявление', 'Появление из прозрачности в начале слоя.'),
  preset('pop-in', 'entrance', 'Упругое появление', 'Увеличение из точки с небольшим перелётом.'),
  preset('slide-in-left', 'entrance', 'Вход слева', 'Сдвиг слева с проявлением.'),
  preset('slide-in-right', 'entrance', 'Вход справа', 'Сдвиг справа с проявлением.'),
  preset('slide-in-up', 'entrance', 'Вход сверху', 'Сдвиг сверху с проявлением.'),
  preset('slide-in-down', 'entrance', 'Вход снизу', 'Сдвиг снизу с проявлением.'),
  preset('fade-out', 'exit', 'Растворение', 'Исчезновение в прозрачность в конце слоя.'),
  preset('pop-out', 'exit', 'Схлопывание', 'Небольшое увеличение и сжатие в точку.'),
  preset('slide-out-left', 'exit', 'Выход влево', 'Уход влево с исчезновением.'),
  preset('slide-out-right', 'exit', 'Выход вправо', 'Уход вправо с исчезновением.'),
  preset('slide-out-up', 'exit', 'Выход вверх', 'Уход вверх с исчезновением.'),
  preset('slide-out-down', 'exit', 'Выход вниз', 'Уход вниз с исчезновением.'),
];

/** The preset with this id; "spin" is an older name of "rotate". */
export function findMotionPreset(id: string): MotionPreset | undefined {
  const name = id === 'spin' ? 'rotate' : id;
  return motionPresets.find((preset) => preset.id === name);
}

function preset(id: string, category: MotionPreset['category'], name: string, description: string): MotionPreset {
  const properties = animatableProperties.filter((property) => motionCurves[id][property]);
  return { id, name, category, description, properties, loop: category === 'motion' };
}
