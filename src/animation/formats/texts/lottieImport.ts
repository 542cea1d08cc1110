import type { AreaTexts } from '#platform';

/** What a Lottie file or a sticker can't bring along, and what the user should know of the rest. */
export const lottieImportTexts: AreaTexts = {
  'Файл Lottie/TGS превышает 8 МБ.': [
    'The Lottie or TGS file is larger than 8 MB.',
    'Файл Lottie/TGS більший за 8 МБ.',
  ],
  'Повреждён gzip TGS.': ['The TGS file is damaged.', 'Файл TGS пошкоджено.'],
  // The size stands at the file's end, and so is false where that is missing.
  'Распакованный TGS превышает 16 МБ.': {
    ru: 'Файл стикера повреждён или слишком большой. Скачайте его ещё раз или выберите другой.',
    en: 'The sticker’s file is damaged or too large. Download it again or choose another one.',
    uk: 'Файл стикера пошкоджено, або він завеликий. Завантажте його ще раз або виберіть інший.',
  },
  'TGS должен содержать один gzip-поток.': [
    'The TGS file has to hold a single gzip stream.',
    'TGS має містити один потік gzip.',
  ],
  'Контрольная сумма TGS не совпадает.': ['The TGS file is damaged or cut off.', 'Файл TGS пошкоджено або обрізано.'],
  'Файл не содержит корректный JSON Lottie.': {
    ru: 'Файл повреждён, или в нём не анимация Lottie.',
    en: 'The file is damaged, or there’s no Lottie animation in it.',
    uk: 'Файл пошкоджено, або в ньому немає анімації Lottie.',
  },
  'Структура Lottie превышает безопасный размер или вложенность.': [
    'The Lottie file is too large or nested too deeply.',
    'Файл Lottie завеликий або має надто глибоку вкладеність.',
  ],
  'Структура Lottie превышает безопасный размер.': ['The Lottie file is too large.', 'Файл Lottie завеликий.'],
  'Недопустимое поле в JSON Lottie.': [
    'The Lottie file has a field that isn’t allowed.',
    'Файл Lottie має недопустиме поле.',
  ],
  'Выберите анимацию Lottie JSON или TGS.': [
    'Choose a Lottie JSON or TGS animation.',
    'Виберіть анімацію Lottie JSON або TGS.',
  ],
  'Vux поддерживает целые 1–60 fps и длительность 0,1–60 секунд.': {
    ru: 'Студия принимает целые 1–60 fps и длительность 0,1–60 секунд.',
    en: 'The studio takes whole frame rates from 1 to 60 fps and durations from 0.1 to 60 seconds.',
    uk: 'Студія підтримує цілі 1–60 fps і тривалість 0,1–60 секунд.',
  },
  '3D-анимация Lottie пока не импортируется.': [
    '3D Lottie animations can’t be imported yet.',
    '3D-анімації Lottie поки не імпортуються.',
  ],
  'Размер Lottie должен быть от 16 до 4096 px.': [
    'A Lottie animation has to measure 16 to 4096 px.',
    'Розмір Lottie має бути від 16 до 4096 px.',
  ],
  'В Lottie больше 64 ресурсов.': ['The Lottie file has more than 64 assets.', 'У файлі Lottie понад 64 ресурси.'],
  'Некорректный или повторяющийся asset Lottie.': [
    'The Lottie file has an invalid or repeated asset.',
    'У файлі Lottie є некоректний або повторений ресурс.',
  ],
  'В Lottie не найдено поддерживаемых редактируемых фигур.': [
    'The Lottie file has no shapes that can be edited here.',
    'У файлі Lottie немає фігур, які можна редагувати.',
  ],
  'В композиции больше 200 слоёв.': ['A composition has more than 200 layers.', 'У композиції понад 200 шарів.'],
  'Развёрнутый проект превышает 200 слоёв.': [
    'The whole animation has more than 200 layers.',
    'Уся анімація має понад 200 шарів.',
  ],
  'В Lottie больше 20 000 ключей.': [
    'The Lottie file has more than 20,000 keyframes.',
    'У файлі Lottie понад 20 000 ключів.',
  ],
  'В Lottie больше 32 композиций.': [
    'The Lottie file has more than 32 compositions.',
    'У файлі Lottie понад 32 композиції.',
  ],
  'Некорректный контур или превышен лимит 20 000 точек.': [
    'A path is invalid, or there are more than 20,000 points.',
    'Контур некоректний, або точок понад 20 000.',
  ],

  'Некорректный слой Lottie.': ['The Lottie file has an invalid layer.', 'У файлі Lottie є некоректний шар.'],
  'Повторяющийся индекс слоя Lottie.': [
    'Two layers of the Lottie file have the same index.',
    'Два шари файлу Lottie мають однаковий індекс.',
  ],
  '3D, auto-orient, blend, matte, time remap и маски пока не импортируются.': [
    '3D, auto-orient, blend modes, mattes, time remapping and masks can’t be imported yet.',
    '3D, auto-orient, режими змішування, matte, time remap і маски поки не імпортуються.',
  ],
  'Растяжение времени Lottie пока не поддерживается.': [
    'Stretched time can’t be imported yet.',
    'Розтягнення часу поки не підтримується.',
  ],
  'Эффекты null-слоя пока не импортируются.': [
    'Effects of null layers can’t be imported yet.',
    'Ефекти null-шару поки не імпортуються.',
  ],
  'Отсутствующий родитель, цикл или слишком глубокая иерархия Lottie.': [
    'The layer’s parent is missing, or its parents are too many or form a circle.',
    'Батьківського шару немає, або ієрархія зациклена чи надто глибока.',
  ],
  '3D или auto-orient родителя пока не поддерживается.': [
    'A parent with 3D or auto-orient can’t be imported yet.',
    '3D або auto-orient батьківського шару поки не підтримується.',
  ],
  'Некорректный цвет solid.': ['The solid has an invalid color.', 'Solid має некоректний колір.'],
  'Текстовые слои Lottie не представлены текстовой моделью анимационного редактора Vux; преобразуйте текст в контуры.':
    [
      'Text layers can’t be imported. Convert the text to outlines first.',
      'Текстові шари не імпортуються. Спершу перетворіть текст на контури.',
    ],
  'Тип слоя {v0} пока не импортируется. Внешние ресурсы не загружаются.': [
    'Layers of type {v0} can’t be imported yet. Nothing is loaded from outside.',
    'Шари типу {v0} поки не імпортуються. Зовнішні ресурси не завантажуються.',
  ],
  'У precomp отсутствует refId.': [
    'The precomposition doesn’t say what it shows.',
    'Прекомпозиція не вказує, що вона показує.',
  ],
  'Отсутствует исходная композиция Lottie.': [
    'The composition that the layer shows is missing.',
    'Композиції, яку показує шар, немає.',
  ],
  'Viewport precomp отличается от размера исходной композиции; импорт без потерь пока невозможен.': [
    'The precomposition is shown at another size than its own, which can’t be imported exactly yet.',
    'Прекомпозиція показана в іншому розмірі, ніж власний; точний імпорт поки неможливий.',
  ],
  'Цикл или чрезмерная вложенность композиции Lottie.': [
    'Compositions lie in each other too deeply or in a circle.',
    'Композиції вкладені надто глибоко або зациклені.',
  ],
  'Длительность precomp превышает 60 секунд.': [
    'The precomposition lasts longer than 60 seconds.',
    'Прекомпозиція триває понад 60 секунд.',
  ],

  'Некорректное числовое значение Lottie.': [
    'The Lottie file has an invalid number.',
    'У файлі Lottie є некоректне число.',
  ],
  'Некорректный массив Lottie: {v0}.': [
    'The Lottie file has an invalid list: {v0}.',
    'У файлі Lottie є некоректний список: {v0}.',
  ],
  'Некорректное свойство Lottie.': ['A property is invalid.', 'Властивість некоректна.'],
  'Выражения Lottie не выполняются и не импортируются.': [
    'Expressions aren’t run and can’t be imported.',
    'Вирази не виконуються й не імпортуються.',
  ],
  'Некорректное количество ключей Lottie.': [
    'A property has no keyframes or too many.',
    'Властивість не має ключів або має їх забагато.',
  ],
  'Некорректный ключ Lottie.': ['A keyframe is invalid.', 'Ключ некоректний.'],
  'Ключи Lottie выходят за таймлайн или повторяются.': [
    'Keyframes are out of order or repeated.',
    'Ключі йдуть не за порядком або повторюються.',
  ],
  'Пространственная кривая движения требует отдельного преобразования.': {
    ru: 'Слой движется по кривой. Точно перенести это пока нельзя.',
    en: 'The layer moves along a curve, which can’t be imported exactly yet.',
    uk: 'Шар рухається кривою, яку поки не можна імпортувати точно.',
  },
  'Неполная временная кривая Lottie.': ['A keyframe’s easing is incomplete.', 'Крива переходу ключа неповна.'],
  'Временная кривая Lottie превышает диапазон Vux.': {
    ru: 'Плавность ключа выходит за пределы студии.',
    en: 'A keyframe’s easing overshoots too far.',
    uk: 'Крива переходу ключа виходить за межі студії.',
  },
  'Разрыв значений Lottie без Hold пока не поддерживается.': [
    'A value jumps between keyframes without a hold, which can’t be imported yet.',
    'Значення стрибає між ключами без Hold; це поки не підтримується.',
  ],
  'Некорректная трансформация Lottie.': ['A transform is invalid.', 'Трансформація некоректна.'],
  'Skew и 3D-поворот не имеют точного соответствия в Vux.': {
    ru: 'Анимированный наклон и 3D-поворот пока нельзя перенести точно.',
    en: 'Moving skew and 3D rotation can’t be imported exactly.',
    uk: 'Анімований нахил і 3D-поворот не мають точної відповідності.',
  },
  'Поворот внутри неравномерного масштаба требует преобразования контура.': {
    ru: 'Слой повёрнут внутри неравномерного масштаба. Точно перенести это пока нельзя.',
    en: 'A rotation within an uneven scale can’t be imported exactly.',
    uk: 'Поворот усередині нерівномірного масштабу не можна імпортувати точно.',
  },
  'Сложная цепочка масштаба Lottie пока не поддерживается.': [
    'Several animated scales within each other can’t be imported yet.',
    'Складний ланцюжок масштабів поки не підтримується.',
  ],
  'Независимые анимированные трансформации группы требуют преобразования; они не будут приближены.': [
    'Transforms that move independently within each other can’t be imported exactly.',
    'Незалежні анімовані трансформації групи не можна імпортувати точно.',
  ],
  'Анимация {v0} пока не имеет редактируемого соответствия.': {
    ru: 'В студии пока нет анимации {v0}.',
    en: 'The studio can’t animate {v0} yet.',
    uk: 'Студія поки не вміє анімувати {v0}.',
  },

  'Группы фигур развёрнуты в отдельные редактируемые слои.': [
    'Groups of shapes became separate layers.',
    'Групи фігур стали окремими шарами.',
  ],
  'Непрозрачность нескольких групп требует общего композитинга; импорт не упрощён.': [
    'Several groups that fade as a whole can’t be imported yet.',
    'Спільна непрозорість кількох груп поки не імпортується.',
  ],
  'Отдельная непрозрачность группы фигур пока не поддерживается без потерь.': {
    ru: 'Группа фигур растворяется целиком. Точно перенести это пока нельзя.',
    en: 'A group of several shapes that fades as a whole can’t be imported yet.',
    uk: 'Група з кількох фігур із власною непрозорістю поки не імпортується.',
  },
  'Слишком сложная группа фигур Lottie.': ['A group of shapes is too complex.', 'Група фігур надто складна.'],
  'Некорректная фигура Lottie.': ['A shape is invalid.', 'Фігура некоректна.'],
  'Некорректный контур Lottie.': ['A path is invalid.', 'Контур некоректний.'],
  'Режим смешивания группы или заливки Lottie пока не поддерживается.': [
    'Blend modes of groups and fills can’t be imported yet.',
    'Режими змішування груп і заливок поки не підтримуються.',
  ],
  'Оператор фигур «{v0}» пока не поддерживается (trim, repeater и morph не упрощаются).': {
    ru: 'Инструмент фигур «{v0}» пока нельзя перенести.',
    en: 'The shape operator “{v0}” can’t be imported yet. Trims, repeaters and morphs aren’t simplified.',
    uk: 'Оператор фігур «{v0}» поки не підтримується (trim, repeater і morph не спрощуються).',
  },
  'Несколько заливок, обводок или трансформаций одной группы пока не поддерживаются.': [
    'A group with several fills, strokes or transforms can’t be imported yet.',
    'Кілька заливок, обводок або трансформацій однієї групи поки не підтримуються.',
  ],
  'Заливка поверх обводки требует отдельных paint-слоёв; импорт не меняет их порядок.': [
    'A fill above its stroke can’t be imported yet.',
    'Заливка поверх обводки поки не імпортується.',
  ],
  'Чередование контуров и операторов заливки пока не импортируется без потерь.': [
    'Paths listed after their fill or stroke can’t be imported yet.',
    'Контури після заливки чи обводки поки не імпортуються.',
  ],
  'Трансформация внутри списка операторов фигур пока не поддерживается.': [
    'A transform in the middle of a group can’t be imported yet.',
    'Трансформація всередині списку фігур поки не підтримується.',
  ],
  'Общая заливка вложенных групп требует отдельного преобразования составного контура.': [
    'A fill or stroke over groups with paints of their own can’t be imported yet.',
    'Спільна заливка груп із власними кольорами поки не імпортується.',
  ],
  'Пунктирная обводка Lottie пока не импортируется.': [
    'Dashed strokes can’t be imported yet.',
    'Пунктирні обводки поки не імпортуються.',
  ],
  'Анимированная геометрия составной фигуры пока не поддерживается.': [
    'Moving shapes that share a fill can’t be imported yet.',
    'Анімовані фігури зі спільною заливкою поки не підтримуються.',
  ],
  'Анимированное смещение фигуры относительно градиента пока не поддерживается.': [
    'A shape that moves across its gradient can’t be imported yet.',
    'Рух фігури відносно градієнта поки не підтримується.',
  ],
  'Анимированный размер фигуры с фиксированным градиентом пока не импортируется без потерь.': [
    'A shape that changes its size under a fixed gradient can’t be imported yet.',
    'Анімований розмір фігури з нерухомим градієнтом поки не імпортується.',
  ],
  'Некорректный цвет Lottie.': ['A color is invalid.', 'Колір некоректний.'],
  'Некорректная непрозрачность заливки Lottie.': ['A fill’s opacity is invalid.', 'Непрозорість заливки некоректна.'],
  'Некорректная непрозрачность градиента.': ['A gradient’s opacity is invalid.', 'Непрозорість градієнта некоректна.'],
  'Некорректные точки градиента Lottie.': ['A gradient’s stops are invalid.', 'Точки градієнта некоректні.'],
  'Неупорядоченные или совпадающие точки градиента требуют отдельного преобразования.': [
    'Gradient stops at the same place or out of order can’t be imported yet.',
    'Точки градієнта в одному місці або не за порядком поки не імпортуються.',
  ],
  'В градиенте больше 2048 точек.': ['A gradient has more than 2048 stops.', 'У градієнті понад 2048 точок.'],
  'Неизвестный тип градиента Lottie.': ['A gradient’s type is unknown.', 'Тип градієнта невідомий.'],
  'Фокус радиального градиента за пределами окружности не поддерживается.': [
    'A radial gradient whose focus lies outside its circle can’t be imported.',
    'Фокус радіального градієнта поза колом не підтримується.',
  ],

  'Слишком много эффектов на слое.': ['The layer has too many effects.', 'На шарі забагато ефектів.'],
  'Общий эффект нескольких групп требует композиции.': [
    'An effect over several groups can’t be imported yet.',
    'Спільний ефект кількох груп поки не імпортується.',
  ],
  'Некорректный эффект Lottie.': ['An effect is invalid.', 'Ефект некоректний.'],
  'Неизвестный эффект Lottie · {v0}': ['Unknown effect · {v0}', 'Невідомий ефект · {v0}'],
  'Слишком много параметров эффекта.': ['An effect has too many parameters.', 'Ефект має забагато параметрів.'],
  'Некорректный параметр эффекта · {v0}': [
    'An effect’s parameter is invalid · {v0}',
    'Параметр ефекту некоректний · {v0}',
  ],
  'Некорректные ключи эффекта · {v0}': ['An effect’s keyframes are invalid · {v0}', 'Ключі ефекту некоректні · {v0}'],
  '{v0} · Размытие без повторения крайних пикселей.': [
    '{v0} · The blur doesn’t repeat the edge’s pixels.',
    '{v0} · Розмиття без повторення крайніх пікселів.',
  ],
  '{v0} · Редактируемый аналог Vux. Цвет, границы и сила эффекта могут отличаться.': [
    '{v0} · Became a similar effect of the studio. Colors, edges and strength may differ.',
    '{v0} · Редагований аналог студії. Колір, межі й сила ефекту можуть відрізнятися.',
  ],

  слои: ['layers', 'шари'],
  ресурсы: ['assets', 'ресурси'],
  фигуры: ['shapes', 'фігури'],
  группа: ['group', 'група'],
  эффекты: ['effects', 'ефекти'],
  'параметры эффекта': ['effect parameters', 'параметри ефекту'],
  вершины: ['points', 'вершини'],
  ручки: ['handles', 'ручки'],
  градиент: ['gradient', 'градієнт'],
  'начало градиента': ['gradient start', 'початок градієнта'],
  'конец градиента': ['gradient end', 'кінець градієнта'],

  'геометрии контура': ['the shape of a path', 'форму контуру'],
  'цвета заливки': ['fill colors', 'колір заливки'],
  'цвета обводки': ['stroke colors', 'колір обводки'],
  'непрозрачности заливки': ['a fill’s opacity', 'непрозорість заливки'],
  'непрозрачности градиента': ['a gradient’s opacity', 'непрозорість градієнта'],
  'точек градиента': ['a gradient’s colors', 'кольори градієнта'],
  'начала градиента': ['a gradient’s start', 'початок градієнта'],
  'конца градиента': ['a gradient’s end', 'кінець градієнта'],
  'фокуса градиента': ['a gradient’s focus', 'фокус градієнта'],
  'угла градиента': ['a gradient’s angle', 'кут градієнта'],
  'позиции фигуры': ['the position of a shape that shares its fill', 'позицію фігури зі спільною заливкою'],
  'позиции фигуры с градиентом': ['the position of a shape with a gradient', 'позицію фігури з градієнтом'],
};
