import type { AreaTexts } from '#platform';

/** Ready-made movements and curves, and why one can't be applied. */
export default {
  Парение: { en: 'Float', uk: 'Ширяння' },
  'Плавное движение вверх и вниз.': { en: 'Moves smoothly up and down.', uk: 'Плавний рух угору та вниз.' },
  Пульсация: { en: 'Pulse', uk: 'Пульсація' },
  'Ритмичное увеличение и возврат к исходному размеру.': {
    en: 'Grows in a steady rhythm and returns to its size.',
    uk: 'Ритмічне збільшення та повернення до початкового розміру.',
  },
  Вращение: { en: 'Spin', uk: 'Обертання' },
  'Полный оборот с постоянной скоростью.': {
    en: 'Makes a full turn at a steady speed.',
    uk: 'Повний оберт зі сталою швидкістю.',
  },
  Качание: { en: 'Swing', uk: 'Гойдання' },
  'Наклон из стороны в сторону вокруг опорной точки.': {
    en: 'Tilts from side to side around the anchor point.',
    uk: 'Нахил із боку в бік навколо опорної точки.',
  },
  Тряска: { en: 'Shake', uk: 'Трясіння' },
  'Быстрые горизонтальные колебания с затуханием.': {
    en: 'Shakes quickly from side to side and settles.',
    uk: 'Швидкі горизонтальні коливання із загасанням.',
  },
  Отскок: { en: 'Bounce', uk: 'Відскок' },
  'Три прыжка с уменьшающейся высотой.': {
    en: 'Makes three jumps, each lower than the last.',
    uk: 'Три стрибки, кожен нижчий за попередній.',
  },
  Орбита: { en: 'Orbit', uk: 'Орбіта' },
  'Замкнутая круговая траектория, начинающаяся в исходной позиции.': {
    en: 'Follows a closed circle that starts at its position.',
    uk: 'Замкнена кругова траєкторія, що починається в початковій позиції.',
  },
  Сердцебиение: { en: 'Heartbeat', uk: 'Серцебиття' },
  'Два быстрых удара масштаба и пауза.': {
    en: 'Beats twice quickly, then rests.',
    uk: 'Два швидкі удари масштабу й пауза.',
  },
  Дыхание: { en: 'Breathe', uk: 'Дихання' },
  'Мягкое растяжение по вертикали с небольшим расширением.': {
    en: 'Stretches gently upward and widens a little.',
    uk: 'М’яке розтягнення по вертикалі з невеликим розширенням.',
  },
  Пружина: { en: 'Elastic', uk: 'Пружина' },
  'Растяжение и сжатие с затухающими колебаниями.': {
    en: 'Stretches and squashes, wobbling to rest.',
    uk: 'Розтягнення та стиснення із загасанням коливань.',
  },
  Переворот: { en: 'Flip', uk: 'Переворот' },
  'Зеркальный переворот по горизонтали и обратно.': {
    en: 'Flips horizontally and back.',
    uk: 'Дзеркальний переворот по горизонталі й назад.',
  },
  Мерцание: { en: 'Fade in and out', uk: 'Мерехтіння' },
  'Плавное появление и исчезновение в каждом цикле.': {
    en: 'Appears and disappears smoothly in each cycle.',
    uk: 'Плавна поява та зникнення в кожному циклі.',
  },

  Проявление: { en: 'Fade in', uk: 'Проявлення' },
  'Появление из прозрачности в начале слоя.': {
    en: 'Fades in at the start of the layer.',
    uk: 'Поява з прозорості на початку шару.',
  },
  'Упругое появление': { en: 'Pop in', uk: 'Пружна поява' },
  'Увеличение из точки с небольшим перелётом.': {
    en: 'Grows from a point and slightly overshoots.',
    uk: 'Збільшення з точки з невеликим перельотом.',
  },
  'Вход слева': { en: 'Slide in from left', uk: 'Вхід зліва' },
  'Сдвиг слева с проявлением.': { en: 'Slides in from the left while fading in.', uk: 'Зсув зліва з проявленням.' },
  'Вход справа': { en: 'Slide in from right', uk: 'Вхід справа' },
  'Сдвиг справа с проявлением.': { en: 'Slides in from the right while fading in.', uk: 'Зсув справа з проявленням.' },
  'Вход сверху': { en: 'Slide in from top', uk: 'Вхід згори' },
  'Сдвиг сверху с проявлением.': { en: 'Slides in from the top while fading in.', uk: 'Зсув згори з проявленням.' },
  'Вход снизу': { en: 'Slide in from bottom', uk: 'Вхід знизу' },
  'Сдвиг снизу с проявлением.': { en: 'Slides in from the bottom while fading in.', uk: 'Зсув знизу з проявленням.' },

  'Исчезновение в прозрачность в конце слоя.': {
    en: 'Fades out at the end of the layer.',
    uk: 'Зникнення в прозорість наприкінці шару.',
  },
  Схлопывание: { en: 'Pop out', uk: 'Згортання' },
  'Небольшое увеличение и сжатие в точку.': {
    en: 'Grows a little, then shrinks to a point.',
    uk: 'Невелике збільшення та стиснення в точку.',
  },
  'Выход влево': { en: 'Slide out to left', uk: 'Вихід ліворуч' },
  'Уход влево с исчезновением.': { en: 'Slides out to the left while fading out.', uk: 'Рух ліворуч зі зникненням.' },
  'Выход вправо': { en: 'Slide out to right', uk: 'Вихід праворуч' },
  'Уход вправо с исчезновением.': {
    en: 'Slides out to the right while fading out.',
    uk: 'Рух праворуч зі зникненням.',
  },
  'Выход вверх': { en: 'Slide out to top', uk: 'Вихід угору' },
  'Уход вверх с исчезновением.': { en: 'Slides out to the top while fading out.', uk: 'Рух угору зі зникненням.' },
  'Выход вниз': { en: 'Slide out to bottom', uk: 'Вихід униз' },
  'Уход вниз с исчезновением.': { en: 'Slides out to the bottom while fading out.', uk: 'Рух униз зі зникненням.' },

  Линейный: { en: 'Linear', uk: 'Лінійний' },
  Резко: { en: 'Snap', uk: 'Різко' },
  Замах: { en: 'Anticipate', uk: 'Замах' },
} satisfies AreaTexts;
