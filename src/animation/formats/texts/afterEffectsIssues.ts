import type { AreaTexts } from '#platform';

/** What the sheet calls each thing that the import of an After Effects project may find, by its code. */
export default {
  'ae.issue.diagnostics-truncated': {
    ru: 'Отчёт сокращён, пропущено записей',
    en: 'The report was cut; entries left out',
    uk: 'Звіт скорочено, пропущено записів',
  },
  'ae.issue.inspection-budget': {
    ru: 'В файле больше 64 композиций. Сохраните нужную в отдельный проект',
    en: 'The file has more than 64 compositions. Save the one you need as a project of its own',
    uk: 'У файлі понад 64 композиції. Збережіть потрібну в окремий проєкт',
  },
  'ae.issue.project-color-depth': {
    ru: 'Проект с 16 или 32 битами на канал: цвета станут 8-битными',
    en: 'The project uses 16 or 32 bits per channel; colors become 8-bit',
    uk: 'Проєкт із 16 або 32 бітами на канал: кольори стануть 8-бітними',
  },
  'ae.issue.project-color-management': {
    ru: 'Управление цветом не переносится, оттенки могут отличаться',
    en: 'Color management isn’t imported, so colors may differ',
    uk: 'Керування кольором не переноситься, відтінки можуть відрізнятися',
  },
  'ae.issue.unknown-item': {
    ru: 'Неизвестный элемент проекта',
    en: 'An unknown item in the project',
    uk: 'Невідомий елемент проєкту',
  },
  'ae.issue.solid-color-range': {
    ru: 'Цвет сплошного слоя ярче обычного белого (HDR)',
    en: 'A solid’s color is brighter than plain white (HDR)',
    uk: 'Колір суцільного шару яскравіший за звичайний білий (HDR)',
  },
  'ae.issue.pixel-aspect': { ru: 'Неквадратные пиксели', en: 'Pixels that aren’t square', uk: 'Неквадратні пікселі' },
  'ae.issue.expression': {
    ru: 'Выражение: оно не выполняется',
    en: 'An expression, which isn’t run',
    uk: 'Вираз: він не виконується',
  },
  'ae.issue.animated-path': { ru: 'Анимированный контур', en: 'An animated path', uk: 'Анімований контур' },
  'ae.issue.gradient-encoding': { ru: 'Градиент фигуры', en: 'A gradient on a shape', uk: 'Градієнт фігури' },
  'ae.issue.text-document': { ru: 'Текст', en: 'Text', uk: 'Текст' },
  'ae.issue.unsupported-keyframe-record': {
    ru: 'Ключи особого вида',
    en: 'Keyframes of a special kind',
    uk: 'Ключі особливого виду',
  },
  'ae.issue.path-normalization': {
    ru: 'Контур записан в неизвестном виде',
    en: 'A path stored in an unknown form',
    uk: 'Контур записано в невідомому вигляді',
  },
  'ae.issue.missing-composition': {
    ru: 'Композиции нет в файле',
    en: 'The composition isn’t in the file',
    uk: 'Композиції немає у файлі',
  },
  'ae.issue.composition-background': {
    ru: 'Цвет фона композиции не переносится: фон будет прозрачным',
    en: 'The composition’s background color isn’t imported; the background will be transparent',
    uk: 'Колір тла композиції не переноситься: тло буде прозорим',
  },
  'ae.issue.composition-range': {
    ru: 'Размер, частота кадров или длительность не подходят студии (16–4096 px, 1–60 fps, 0,1–60 с)',
    en: 'The size, frame rate or duration doesn’t fit the studio (16–4096 px, 1–60 fps, 0.1–60 s)',
    uk: 'Розмір, частота кадрів або тривалість не підходять студії (16–4096 px, 1–60 fps, 0,1–60 с)',
  },
  'ae.issue.frame-rate': {
    ru: 'Частота кадров округлена до целой, всё остаётся на своих секундах',
    en: 'The frame rate was rounded to a whole number; everything keeps its time in seconds',
    uk: 'Частоту кадрів округлено до цілої, усе лишається на своїх секундах',
  },
  'ae.issue.composition-budget': {
    ru: 'Слишком много вложенных композиций',
    en: 'Too many nested compositions',
    uk: 'Забагато вкладених композицій',
  },
  'ae.issue.composition-cycle': {
    ru: 'Композиция содержит себя или вложена слишком глубоко',
    en: 'A composition holds itself or is nested too deep',
    uk: 'Композиція містить себе або вкладена надто глибоко',
  },
  'ae.issue.composition-source': {
    ru: 'Слой показывает композицию, которой нет в файле',
    en: 'A layer shows a composition that isn’t in the file',
    uk: 'Шар показує композицію, якої немає у файлі',
  },
  'ae.issue.precomp-offset': {
    ru: 'Вложенная композиция начинается позже своего слоя',
    en: 'A nested composition starts later than its layer',
    uk: 'Вкладена композиція починається пізніше за свій шар',
  },
  'ae.issue.layer-budget': { ru: 'Больше 200 слоёв', en: 'More than 200 layers', uk: 'Понад 200 шарів' },
  'ae.issue.layer-mode.threeD': { ru: '3D-слой', en: 'A 3D layer', uk: '3D-шар' },
  'ae.issue.layer-mode.adjustment': { ru: 'Корректирующий слой', en: 'An adjustment layer', uk: 'Коригувальний шар' },
  'ae.issue.layer-mode.guide': { ru: 'Направляющий слой', en: 'A guide layer', uk: 'Напрямний шар' },
  'ae.issue.layer-mode.motionBlur': { ru: 'Размытие движения', en: 'Motion blur', uk: 'Розмиття руху' },
  'ae.issue.layer-mode.collapseTransform': {
    ru: 'Свёрнутые преобразования',
    en: 'Collapsed transformations',
    uk: 'Згорнуті перетворення',
  },
  'ae.issue.layer-mode.parent': {
    ru: 'Слой привязан к родителю',
    en: 'The layer has a parent',
    uk: 'Шар прив’язано до батьківського',
  },
  'ae.issue.layer-mode.matte': { ru: 'Маска подложки', en: 'A track matte', uk: 'Маска підкладки' },
  'ae.issue.layer-mode.blendMode': { ru: 'Режим наложения слоя', en: 'A blending mode', uk: 'Режим накладання шару' },
  'ae.issue.time-stretch': {
    ru: 'Растянутое или обратное время слоя',
    en: 'Stretched or reversed layer time',
    uk: 'Розтягнутий або зворотний час шару',
  },
  'ae.issue.layer-timing': {
    ru: 'Слой вне времени композиции: его не видно, и он не переносится',
    en: 'A layer outside the composition’s time; nobody sees it, so it isn’t imported',
    uk: 'Шар поза часом композиції: його не видно, і він не переноситься',
  },
  'ae.issue.layer-type.text': { ru: 'Текстовый слой', en: 'A text layer', uk: 'Текстовий шар' },
  'ae.issue.layer-type.footage': {
    ru: 'Картинка, видео или звук из файла',
    en: 'A picture, video or sound from a file',
    uk: 'Зображення, відео або звук із файлу',
  },
  'ae.issue.layer-type.camera': { ru: 'Камера', en: 'A camera', uk: 'Камера' },
  'ae.issue.layer-type.light': { ru: 'Свет', en: 'A light', uk: 'Світло' },
  'ae.issue.layer-type.null': { ru: 'Пустой объект', en: 'A null object', uk: 'Порожній об’єкт' },
  'ae.issue.layer-type.unknown': {
    ru: 'Слой неизвестного вида',
    en: 'A layer of an unknown kind',
    uk: 'Шар невідомого виду',
  },
  'ae.issue.solid-source': {
    ru: 'Не удалось прочитать цвет сплошного слоя',
    en: 'Couldn’t read the color of a solid',
    uk: 'Не вдалося прочитати колір суцільного шару',
  },
  'ae.issue.shape-content': {
    ru: 'В слое нет фигур, которые можно перенести',
    en: 'The layer has no shapes that can be imported',
    uk: 'У шарі немає фігур, які можна перенести',
  },
  'ae.issue.shape-animation': {
    ru: 'Анимация самой фигуры или её цвета',
    en: 'Animation of a shape itself or of its colors',
    uk: 'Анімація самої фігури або її кольору',
  },
  'ae.issue.animated-property': {
    ru: 'Анимация свойства, которого нет в студии',
    en: 'Animation of a property that the studio doesn’t have',
    uk: 'Анімація властивості, якої немає у студії',
  },
  'ae.issue.layer-feature': {
    ru: 'Маска, стиль слоя или изменение времени',
    en: 'A mask, a layer style or time remapping',
    uk: 'Маска, стиль шару або зміна часу',
  },
  'ae.issue.transform-feature': {
    ru: 'Наклон или поворот в 3D',
    en: 'A skew or a turn in 3D',
    uk: 'Нахил або поворот у 3D',
  },
  'ae.issue.property-value': {
    ru: 'Значение свойства повреждено',
    en: 'A property’s value is damaged',
    uk: 'Значення властивості пошкоджено',
  },
  'ae.issue.spatial-keys': {
    ru: 'Движение по кривой или плавающие ключи',
    en: 'Movement along a curve, or roving keyframes',
    uk: 'Рух по кривій або плавучі ключі',
  },
  'ae.issue.equal-value-curve': {
    ru: 'Кривая между ключами с одинаковым значением',
    en: 'A curve between keyframes of the same value',
    uk: 'Крива між ключами з однаковим значенням',
  },
  'ae.issue.temporal-curve': {
    ru: 'Слишком резкая кривая скорости',
    en: 'A speed curve that is too steep',
    uk: 'Надто різка крива швидкості',
  },
  'ae.issue.keyframe-budget': {
    ru: 'Больше 20 000 ключей',
    en: 'More than 20,000 keyframes',
    uk: 'Понад 20 000 ключів',
  },
  'ae.issue.effect-unsupported': {
    ru: 'Эффект, которого нет в студии',
    en: 'An effect that the studio doesn’t have',
    uk: 'Ефект, якого немає у студії',
  },
  'ae.issue.effect-parameter': {
    ru: 'Настройка эффекта, которую нельзя перенести',
    en: 'An effect setting that can’t be imported',
    uk: 'Налаштування ефекту, яке не можна перенести',
  },
  'ae.issue.effect-edge': {
    ru: 'Размытие у краёв будет мягче',
    en: 'The blur will be softer at the edges',
    uk: 'Розмиття біля країв буде м’якшим',
  },
  'ae.issue.effect-master': {
    ru: 'Эффекты слоя были выключены и останутся выключенными',
    en: 'The layer’s effects were off and stay off',
    uk: 'Ефекти шару були вимкнені й залишаться вимкненими',
  },
  'ae.issue.effect-echo': {
    ru: 'Эхо повторяет текущий кадр, а не прошлые',
    en: 'The echo repeats the current frame, not earlier ones',
    uk: 'Відлуння повторює поточний кадр, а не минулі',
  },
  'ae.issue.effect-gradient': {
    ru: 'Градиент может смешиваться немного иначе',
    en: 'The gradient may blend a little differently',
    uk: 'Градієнт може змішуватися трохи інакше',
  },
  'ae.issue.effect-approximation': {
    ru: 'Похожий эффект студии: вид может немного отличаться',
    en: 'A similar effect of the studio; it may look a little different',
    uk: 'Схожий ефект студії: вигляд може трохи відрізнятися',
  },
  'ae.issue.project-validation': {
    ru: 'Проект не помещается в пределы студии',
    en: 'The project doesn’t fit the studio’s limits',
    uk: 'Проєкт не вміщується в межі студії',
  },
  'ae.issue.shape-budget': {
    ru: 'Слишком много фигур или точек',
    en: 'Too many shapes or points',
    uk: 'Забагато фігур або точок',
  },
  'ae.issue.multiple-paints': {
    ru: 'Несколько заливок или обводок у одной фигуры',
    en: 'Several fills or strokes on one shape',
    uk: 'Кілька заливок або обведень в одній фігурі',
  },
  'ae.issue.paint-mode': {
    ru: 'Режим наложения внутри фигуры',
    en: 'A blending mode inside a shape',
    uk: 'Режим накладання всередині фігури',
  },
  'ae.issue.fill-rule': {
    ru: 'Неизвестное правило заливки',
    en: 'An unknown fill rule',
    uk: 'Невідоме правило заливки',
  },
  'ae.issue.stroke-style': {
    ru: 'Пунктирная, сужающаяся или волнистая обводка',
    en: 'A dashed, tapered or wavy stroke',
    uk: 'Пунктирне, звужене або хвилясте обведення',
  },
  'ae.issue.shape-hidden': {
    ru: 'Выключенные части фигуры не переносятся',
    en: 'Parts of a shape that are switched off aren’t imported',
    uk: 'Вимкнені частини фігури не переносяться',
  },
  'ae.issue.shape-operator': {
    ru: 'Инструмент фигур, которого нет в студии',
    en: 'A shape tool that the studio doesn’t have',
    uk: 'Інструмент фігур, якого немає у студії',
  },
  'ae.issue.empty-path': { ru: 'Пустой контур', en: 'An empty path', uk: 'Порожній контур' },
  'ae.issue.primitive-geometry': {
    ru: 'Размер или место фигуры повреждены',
    en: 'A shape’s size or place is damaged',
    uk: 'Розмір або місце фігури пошкоджено',
  },
  'ae.issue.primitive-roundness': {
    ru: 'Скругление углов повреждено',
    en: 'The rounding of corners is damaged',
    uk: 'Заокруглення кутів пошкоджено',
  },
  'ae.issue.missing-paint': {
    ru: 'Фигура без заливки и обводки',
    en: 'A shape without a fill or a stroke',
    uk: 'Фігура без заливки й обведення',
  },
  'ae.issue.nonuniform-stroke': {
    ru: 'Обводка, растянутая неравномерно',
    en: 'A stroke that is stretched unevenly',
    uk: 'Обведення, розтягнуте нерівномірно',
  },
  'ae.issue.vector-group-style': {
    ru: 'Прозрачность группы из нескольких цветов',
    en: 'Opacity of a group of several colors',
    uk: 'Непрозорість групи з кількох кольорів',
  },
  'ae.issue.invalid-vector-transform': {
    ru: 'Положение группы фигур повреждено',
    en: 'The place of a group of shapes is damaged',
    uk: 'Положення групи фігур пошкоджено',
  },
  'ae.issue.color-range': {
    ru: 'Цвет вне обычных пределов',
    en: 'A color outside the usual range',
    uk: 'Колір поза звичайними межами',
  },
} satisfies AreaTexts;
