import type { AreaTexts } from '#platform';

/** Ready-made movements and curves, and why one can't be applied. */
export const motionTexts: AreaTexts = {
  Парение: ['Float', 'Ширяння'],
  'Плавное движение вверх и вниз.': ['Moves smoothly up and down.', 'Плавний рух угору та вниз.'],
  Пульсация: ['Pulse', 'Пульсація'],
  'Ритмичное увеличение и возврат к исходному размеру.': [
    'Grows in a steady rhythm and returns to its size.',
    'Ритмічне збільшення та повернення до початкового розміру.',
  ],
  Вращение: ['Spin', 'Обертання'],
  'Полный оборот с постоянной скоростью.': [
    'Makes a full turn at a steady speed.',
    'Повний оберт зі сталою швидкістю.',
  ],
  Качание: ['Swing', 'Гойдання'],
  'Наклон из стороны в сторону вокруг опорной точки.': [
    'Tilts from side to side around the anchor point.',
    'Нахил із боку в бік навколо опорної точки.',
  ],
  Тряска: ['Shake', 'Трясіння'],
  'Быстрые горизонтальные колебания с затуханием.': [
    'Shakes quickly from side to side and settles.',
    'Швидкі горизонтальні коливання із загасанням.',
  ],
  Отскок: ['Bounce', 'Відскок'],
  'Три прыжка с уменьшающейся высотой.': [
    'Makes three jumps, each lower than the last.',
    'Три стрибки, кожен нижчий за попередній.',
  ],
  Орбита: ['Orbit', 'Орбіта'],
  'Замкнутая круговая траектория, начинающаяся в исходной позиции.': [
    'Follows a closed circle that starts at its position.',
    'Замкнена кругова траєкторія, що починається в початковій позиції.',
  ],
  Сердцебиение: ['Heartbeat', 'Серцебиття'],
  'Два быстрых удара масштаба и пауза.': ['Beats twice quickly, then rests.', 'Два швидкі удари масштабу й пауза.'],
  Дыхание: ['Breathe', 'Дихання'],
  'Мягкое растяжение по вертикали с небольшим расширением.': [
    'Stretches gently upward and widens a little.',
    'М’яке розтягнення по вертикалі з невеликим розширенням.',
  ],
  Пружина: ['Elastic', 'Пружина'],
  'Растяжение и сжатие с затухающими колебаниями.': [
    'Stretches and squashes, wobbling to rest.',
    'Розтягнення та стиснення із загасанням коливань.',
  ],
  Переворот: ['Flip', 'Переворот'],
  'Зеркальный переворот по горизонтали и обратно.': [
    'Flips horizontally and back.',
    'Дзеркальний переворот по горизонталі й назад.',
  ],
  Мерцание: ['Fade in and out', 'Мерехтіння'],
  'Плавное появление и исчезновение в каждом цикле.': [
    'Appears and disappears smoothly in each cycle.',
    'Плавна поява та зникнення в кожному циклі.',
  ],

  Проявление: ['Fade in', 'Проявлення'],
  'Появление из прозрачности в начале слоя.': [
    'Fades in at the start of the layer.',
    'Поява з прозорості на початку шару.',
  ],
  'Упругое появление': ['Pop in', 'Пружна поява'],
  'Увеличение из точки с небольшим перелётом.': [
    'Grows from a point and slightly overshoots.',
    'Збільшення з точки з невеликим перельотом.',
  ],
  'Вход слева': ['Slide in from left', 'Вхід зліва'],
  'Сдвиг слева с проявлением.': ['Slides in from the left while fading in.', 'Зсув зліва з проявленням.'],
  'Вход справа': ['Slide in from right', 'Вхід справа'],
  'Сдвиг справа с проявлением.': ['Slides in from the right while fading in.', 'Зсув справа з проявленням.'],
  'Вход сверху': ['Slide in from top', 'Вхід згори'],
  'Сдвиг сверху с проявлением.': ['Slides in from the top while fading in.', 'Зсув згори з проявленням.'],
  'Вход снизу': ['Slide in from bottom', 'Вхід знизу'],
  'Сдвиг снизу с проявлением.': ['Slides in from the bottom while fading in.', 'Зсув знизу з проявленням.'],

  'Исчезновение в прозрачность в конце слоя.': [
    'Fades out at the end of the layer.',
    'Зникнення в прозорість наприкінці шару.',
  ],
  Схлопывание: ['Pop out', 'Згортання'],
  'Небольшое увеличение и сжатие в точку.': [
    'Grows a little, then shrinks to a point.',
    'Невелике збільшення та стиснення в точку.',
  ],
  'Выход влево': ['Slide out to left', 'Вихід ліворуч'],
  'Уход влево с исчезновением.': ['Slides out to the left while fading out.', 'Рух ліворуч зі зникненням.'],
  'Выход вправо': ['Slide out to right', 'Вихід праворуч'],
  'Уход вправо с исчезновением.': ['Slides out to the right while fading out.', 'Рух праворуч зі зникненням.'],
  'Выход вверх': ['Slide out to top', 'Вихід угору'],
  'Уход вверх с исчезновением.': ['Slides out to the top while fading out.', 'Рух угору зі зникненням.'],
  'Выход вниз': ['Slide out to bottom', 'Вихід униз'],
  'Уход вниз с исчезновением.': ['Slides out to the bottom while fading out.', 'Рух униз зі зникненням.'],

  Линейный: ['Linear', 'Лінійний'],
  Резко: ['Snap', 'Різко'],
  Замах: ['Anticipate', 'Замах'],
};
