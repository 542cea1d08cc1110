import type { AreaTexts } from '#platform';

/** What a Lottie file or a sticker can't bring along, and what the user should know of the rest. */
export default {
  'Файл Lottie/TGS превышает 8 МБ.': {
    en: 'The Lottie or TGS file is larger than 8 MB.',
    uk: 'Файл Lottie/TGS більший за 8 МБ.',
  },
  'Повреждён gzip TGS.': { en: 'The TGS file is damaged.', uk: 'Файл TGS пошкоджено.' },
  // The size stands at the file's end, and so is false where that is missing.
  'Распакованный TGS превышает 16 МБ.': {
    ru: 'Файл стикера повреждён или слишком большой. Скачайте его ещё раз или выберите другой.',
    en: 'The sticker’s file is damaged or too large. Download it again or choose another one.',
    uk: 'Файл стикера пошкоджено, або він завеликий. Завантажте його ще раз або виберіть інший.',
  },
  'TGS должен содержать один gzip-поток.': {
    en: 'The TGS file has to hold a single gzip stream.',
    uk: 'TGS має містити один потік gzip.',
  },
  'Контрольная сумма TGS не совпадает.': {
    en: 'The TGS file is damaged or cut off.',
    uk: 'Файл TGS пошкоджено або обрізано.',
  },
  'Файл не содержит корректный JSON Lottie.': {
    ru: 'Файл повреждён, или в нём не анимация Lottie.',
    en: 'The file is damaged, or there’s no Lottie animation in it.',
    uk: 'Файл пошкоджено, або в ньому немає анімації Lottie.',
  },
  'Структура Lottie превышает безопасный размер или вложенность.': {
    en: 'The Lottie file is too large or nested too deeply.',
    uk: 'Файл Lottie завеликий або має надто глибоку вкладеність.',
  },
  'Структура Lottie превышает безопасный размер.': {
    en: 'The Lottie file is too large.',
    uk: 'Файл Lottie завеликий.',
  },
  'Недопустимое поле в JSON Lottie.': {
    en: 'The Lottie file has a field that isn’t allowed.',
    uk: 'Файл Lottie має недопустиме поле.',
  },
  'Выберите анимацию Lottie JSON или TGS.': {
    en: 'Choose a Lottie JSON or TGS animation.',
    uk: 'Виберіть анімацію Lottie JSON або TGS.',
  },
  'Vux поддерживает 1–60 fps и длительность 0,1–60 секунд.': {
    ru: 'Студия принимает 1–60 fps и длительность 0,1–60 секунд.',
    en: 'The studio takes frame rates from 1 to 60 fps and durations from 0.1 to 60 seconds.',
    uk: 'Студія підтримує 1–60 fps і тривалість 0,1–60 секунд.',
  },
  'Частота кадров Lottie округлена до целой, всё остаётся на своих секундах.': {
    ru: 'Частота кадров округлена до целой, всё остаётся на своих секундах.',
    en: 'The frame rate was rounded to a whole number; everything keeps its time in seconds.',
    uk: 'Частоту кадрів округлено до цілої, усе лишається на своїх секундах.',
  },
  '3D-анимация Lottie пока не импортируется.': {
    en: '3D Lottie animations can’t be imported yet.',
    uk: '3D-анімації Lottie поки що не імпортуються.',
  },
  'Размер Lottie должен быть от 16 до 4096 px.': {
    en: 'A Lottie animation has to measure 16 to 4096 px.',
    uk: 'Розмір Lottie має бути від 16 до 4096 px.',
  },
  'В Lottie больше 64 ресурсов.': {
    en: 'The Lottie file has more than 64 assets.',
    uk: 'У файлі Lottie понад 64 ресурси.',
  },
  'Некорректный или повторяющийся asset Lottie.': {
    en: 'The Lottie file has an invalid or repeated asset.',
    uk: 'У файлі Lottie є некоректний або повторений ресурс.',
  },
  'В Lottie не найдено поддерживаемых редактируемых фигур.': {
    en: 'The Lottie file has no shapes that can be edited here.',
    uk: 'У файлі Lottie немає фігур, які можна редагувати.',
  },
  'В композиции больше 200 слоёв.': {
    en: 'A composition has more than 200 layers.',
    uk: 'У композиції понад 200 шарів.',
  },
  'Развёрнутый проект превышает 200 слоёв.': {
    en: 'The whole animation has more than 200 layers.',
    uk: 'Уся анімація має понад 200 шарів.',
  },
  'В Lottie больше 20 000 ключей.': {
    en: 'The Lottie file has more than 20,000 keyframes.',
    uk: 'У файлі Lottie понад 20 000 ключів.',
  },
  'В Lottie больше 32 композиций.': {
    en: 'The Lottie file has more than 32 compositions.',
    uk: 'У файлі Lottie понад 32 композиції.',
  },
  'Некорректный контур или превышен лимит 20 000 точек.': {
    en: 'A path is invalid, or there are more than 20,000 points.',
    uk: 'Контур некоректний, або точок понад 20 000.',
  },

  'Некорректный слой Lottie.': { en: 'The Lottie file has an invalid layer.', uk: 'У файлі Lottie є некоректний шар.' },
  'Повторяющийся индекс слоя Lottie.': {
    en: 'Two layers of the Lottie file have the same index.',
    uk: 'Два шари файлу Lottie мають однаковий індекс.',
  },
  '3D, auto-orient, blend, matte, time remap и маски пока не импортируются.': {
    en: '3D, auto-orient, blend modes, mattes, time remapping and masks can’t be imported yet.',
    uk: '3D, auto-orient, режими змішування, matte, time remap і маски поки що не імпортуються.',
  },
  'Растяжение времени Lottie пока не поддерживается.': {
    en: 'Stretched time can’t be imported yet.',
    uk: 'Розтягнення часу поки що не підтримується.',
  },
  'Эффекты null-слоя пока не импортируются.': {
    en: 'Effects of null layers can’t be imported yet.',
    uk: 'Ефекти null-шару поки що не імпортуються.',
  },
  'Отсутствующий родитель, цикл или слишком глубокая иерархия Lottie.': {
    en: 'The layer’s parent is missing, or its chain of parents is too long or loops.',
    uk: 'Батьківського шару немає, або ієрархія зациклена чи надто глибока.',
  },
  '3D или auto-orient родителя пока не поддерживается.': {
    en: 'A parent with 3D or auto-orient can’t be imported yet.',
    uk: '3D або auto-orient батьківського шару поки що не підтримується.',
  },
  'Некорректный цвет solid.': { en: 'The solid has an invalid color.', uk: 'Solid має некоректний колір.' },
  'Текстовые слои Lottie не представлены текстовой моделью анимационного редактора Vux; преобразуйте текст в контуры.':
    {
      ru: 'Текстовые слои пока не переносятся. Сначала преобразуйте текст в контуры.',
      en: 'Text layers can’t be imported. Convert the text to outlines first.',
      uk: 'Текстові шари не імпортуються. Спершу перетворіть текст на контури.',
    },
  'У precomp отсутствует refId.': {
    en: 'The precomposition doesn’t say what it shows.',
    uk: 'Прекомпозиція не вказує, що вона показує.',
  },
  'Отсутствует исходная композиция Lottie.': {
    en: 'The composition that the layer shows is missing.',
    uk: 'Композиції, яку показує шар, немає.',
  },
  'Viewport precomp отличается от размера исходной композиции; импорт без потерь пока невозможен.': {
    en: 'The precomposition is shown at another size than its own, which can’t be imported exactly yet.',
    uk: 'Прекомпозиція показана в іншому розмірі, ніж власний; точний імпорт поки що неможливий.',
  },
  'Цикл или чрезмерная вложенность композиции Lottie.': {
    en: 'Compositions are nested too deeply or contain each other.',
    uk: 'Композиції вкладені надто глибоко або зациклені.',
  },
  'Длительность precomp превышает 60 секунд.': {
    en: 'The precomposition lasts longer than 60 seconds.',
    uk: 'Прекомпозиція триває понад 60 секунд.',
  },

  'Некорректное числовое значение Lottie.': {
    en: 'The Lottie file has an invalid number.',
    uk: 'У файлі Lottie є некоректне число.',
  },
  'Некорректный массив Lottie: {v0}.': {
    en: 'The Lottie file has an invalid list: {v0}.',
    uk: 'У файлі Lottie є некоректний список: {v0}.',
  },
  'Некорректное свойство Lottie.': { en: 'A property is invalid.', uk: 'Властивість некоректна.' },
  'Выражения Lottie не выполняются и не импортируются.': {
    en: 'Expressions aren’t run and can’t be imported.',
    uk: 'Вирази не виконуються й не імпортуються.',
  },
  'Некорректное количество ключей Lottie.': {
    en: 'A property has no keyframes or too many.',
    uk: 'Властивість не має ключів або має їх забагато.',
  },
  'Некорректный ключ Lottie.': { en: 'A keyframe is invalid.', uk: 'Ключ некоректний.' },
  'Ключи Lottie выходят за таймлайн или повторяются.': {
    en: 'Keyframes are out of order or repeated.',
    uk: 'Ключі йдуть не за порядком або повторюються.',
  },
  'Пространственная кривая движения требует отдельного преобразования.': {
    ru: 'Слой движется по кривой. Точно перенести это пока нельзя.',
    en: 'The layer moves along a curve, which can’t be imported exactly yet.',
    uk: 'Шар рухається кривою, яку поки що не можна імпортувати точно.',
  },
  'Неполная временная кривая Lottie.': {
    en: 'A keyframe’s easing is incomplete.',
    uk: 'Крива переходу ключа неповна.',
  },
  'Временная кривая Lottie превышает диапазон Vux.': {
    ru: 'Такой резкой плавности в студии нет.',
    en: 'A keyframe’s easing overshoots too far.',
    uk: 'Такої різкої плавності в студії немає.',
  },
  'Разрыв значений Lottie без Hold пока не поддерживается.': {
    en: 'A value jumps between keyframes without a hold, which can’t be imported yet.',
    uk: 'Значення стрибає між ключами без Hold; це поки що не підтримується.',
  },
  'Некорректная трансформация Lottie.': { en: 'A transform is invalid.', uk: 'Трансформація некоректна.' },
  'Skew и 3D-поворот не имеют точного соответствия в Vux.': {
    ru: 'Такой наклон или 3D-поворот пока нельзя перенести точно.',
    en: 'Such a skew or 3D rotation can’t be imported exactly yet.',
    uk: 'Такий нахил або 3D-поворот поки що не можна перенести точно.',
  },
  'Обводка под наклоном требует преобразования контура.': {
    ru: 'Обводка наклонена вместе с фигурой. Преобразуйте обводку в контур.',
    en: 'A stroke is skewed together with its shape. Convert the stroke to an outline first.',
    uk: 'Обведення нахилене разом із фігурою. Спершу перетворіть обведення на контур.',
  },
  'Поворот внутри неравномерного масштаба требует преобразования контура.': {
    ru: 'Слой повёрнут внутри неравномерного масштаба. Точно перенести это пока нельзя.',
    en: 'A rotation within an uneven scale can’t be imported exactly.',
    uk: 'Поворот усередині нерівномірного масштабу не можна імпортувати точно.',
  },
  'Сложная цепочка масштаба Lottie пока не поддерживается.': {
    en: 'Several animated scales within each other can’t be imported yet.',
    uk: 'Складний ланцюжок масштабів поки що не підтримується.',
  },
  'Независимые анимированные трансформации группы требуют преобразования; они не будут приближены.': {
    en: 'Transforms that move independently within each other can’t be imported exactly.',
    uk: 'Незалежні анімовані трансформації групи не можна імпортувати точно.',
  },
  'Анимация {v0} пока не имеет редактируемого соответствия.': {
    ru: 'В студии пока нет анимации {v0}.',
    en: 'The studio can’t animate {v0} yet.',
    uk: 'Студія поки що не вміє анімувати {v0}.',
  },

  'Группы фигур развёрнуты в отдельные редактируемые слои.': {
    en: 'Groups of shapes became separate layers.',
    uk: 'Групи фігур стали окремими шарами.',
  },
  'Непрозрачность нескольких групп требует общего композитинга; импорт не упрощён.': {
    en: 'Several groups that fade as a whole can’t be imported yet.',
    uk: 'Спільна непрозорість кількох груп поки що не імпортується.',
  },
  'Отдельная непрозрачность группы фигур пока не поддерживается без потерь.': {
    ru: 'Группа фигур растворяется целиком. Точно перенести это пока нельзя.',
    en: 'A group of several shapes that fades as a whole can’t be imported yet.',
    uk: 'Група з кількох фігур із власною непрозорістю поки що не імпортується.',
  },
  'Слишком сложная группа фигур Lottie.': { en: 'A group of shapes is too complex.', uk: 'Група фігур надто складна.' },
  'Некорректная фигура Lottie.': { en: 'A shape is invalid.', uk: 'Фігура некоректна.' },
  'Некорректный контур Lottie.': { en: 'A path is invalid.', uk: 'Контур некоректний.' },
  'Режим смешивания группы или заливки Lottie пока не поддерживается.': {
    en: 'Blend modes of groups and fills can’t be imported yet.',
    uk: 'Режими змішування груп і заливок поки що не підтримуються.',
  },
  'Несколько заливок, обводок или трансформаций одной группы пока не поддерживаются.': {
    en: 'A group with several fills, strokes or transforms can’t be imported yet.',
    uk: 'Кілька заливок, обведень або трансформацій однієї групи поки що не підтримуються.',
  },
  'Заливка поверх обводки требует отдельных paint-слоёв; импорт не меняет их порядок.': {
    en: 'A fill above its stroke can’t be imported yet.',
    uk: 'Заливка поверх обведення поки що не імпортується.',
  },
  'Чередование контуров и операторов заливки пока не импортируется без потерь.': {
    en: 'Paths listed after their fill or stroke can’t be imported yet.',
    uk: 'Контури після заливки чи обведення поки що не імпортуються.',
  },
  'Трансформация внутри списка операторов фигур пока не поддерживается.': {
    en: 'A transform in the middle of a group can’t be imported yet.',
    uk: 'Трансформація всередині списку фігур поки що не підтримується.',
  },
  'Общая заливка вложенных групп требует отдельного преобразования составного контура.': {
    en: 'A fill or stroke over groups with paints of their own can’t be imported yet.',
    uk: 'Спільна заливка груп із власними кольорами поки що не імпортується.',
  },
  'Пунктирная обводка Lottie пока не импортируется.': {
    en: 'Dashed strokes can’t be imported yet.',
    uk: 'Пунктирні обведення поки що не імпортуються.',
  },
  'Анимированная геометрия составной фигуры пока не поддерживается.': {
    en: 'Animated shapes that share a fill can’t be imported yet.',
    uk: 'Анімовані фігури зі спільною заливкою поки що не підтримуються.',
  },
  'Анимированное смещение фигуры относительно градиента пока не поддерживается.': {
    en: 'A shape that moves across its gradient can’t be imported yet.',
    uk: 'Рух фігури відносно градієнта поки що не підтримується.',
  },
  'Анимированный размер фигуры с фиксированным градиентом пока не импортируется без потерь.': {
    en: 'A shape that changes its size under a fixed gradient can’t be imported yet.',
    uk: 'Анімований розмір фігури з нерухомим градієнтом поки що не імпортується.',
  },
  'Некорректный цвет Lottie.': { en: 'A color is invalid.', uk: 'Колір некоректний.' },
  'Некорректная непрозрачность заливки Lottie.': {
    en: 'A fill’s opacity is invalid.',
    uk: 'Непрозорість заливки некоректна.',
  },
  'Некорректная непрозрачность градиента.': {
    en: 'A gradient’s opacity is invalid.',
    uk: 'Непрозорість градієнта некоректна.',
  },
  'Некорректные точки градиента Lottie.': { en: 'A gradient’s stops are invalid.', uk: 'Точки градієнта некоректні.' },
  'Неупорядоченные или совпадающие точки градиента требуют отдельного преобразования.': {
    en: 'Gradient stops at the same place or out of order can’t be imported yet.',
    uk: 'Точки градієнта в одному місці або не за порядком поки що не імпортуються.',
  },
  'В градиенте больше 2048 точек.': { en: 'A gradient has more than 2048 stops.', uk: 'У градієнті понад 2048 точок.' },
  'Неизвестный тип градиента Lottie.': { en: 'A gradient’s type is unknown.', uk: 'Тип градієнта невідомий.' },
  'Фокус радиального градиента за пределами окружности не поддерживается.': {
    en: 'A radial gradient whose focus lies outside its circle can’t be imported.',
    uk: 'Фокус радіального градієнта поза колом не підтримується.',
  },

  'Слишком много эффектов на слое.': { en: 'The layer has too many effects.', uk: 'На шарі забагато ефектів.' },
  'Общий эффект нескольких групп требует композиции.': {
    en: 'An effect over several groups can’t be imported yet.',
    uk: 'Спільний ефект кількох груп поки що не імпортується.',
  },
  'Некорректный эффект Lottie.': { en: 'An effect is invalid.', uk: 'Ефект некоректний.' },
  'Слишком много параметров эффекта.': {
    en: 'An effect has too many parameters.',
    uk: 'Ефект має забагато параметрів.',
  },
  'Некорректный параметр эффекта · {v0}': {
    en: 'An effect’s parameter is invalid · {v0}',
    uk: 'Параметр ефекту некоректний · {v0}',
  },
  'Некорректные ключи эффекта · {v0}': {
    en: 'An effect’s keyframes are invalid · {v0}',
    uk: 'Ключі ефекту некоректні · {v0}',
  },

  слои: { en: 'layers', uk: 'шари' },
  ресурсы: { en: 'assets', uk: 'ресурси' },
  фигуры: { en: 'shapes', uk: 'фігури' },
  группа: { en: 'group', uk: 'група' },
  эффекты: { en: 'effects', uk: 'ефекти' },
  'параметры эффекта': { en: 'effect parameters', uk: 'параметри ефекту' },
  вершины: { en: 'points', uk: 'вершини' },
  ручки: { en: 'handles', uk: 'ручки' },
  градиент: { en: 'gradient', uk: 'градієнт' },
  'начало градиента': { en: 'gradient start', uk: 'початок градієнта' },
  'конец градиента': { en: 'gradient end', uk: 'кінець градієнта' },

  'геометрии контура': { en: 'the shape of a path', uk: 'форму контуру' },
  'цвета заливки': { en: 'fill colors', uk: 'колір заливки' },
  'цвета обводки': { en: 'stroke colors', uk: 'колір обведення' },
  'непрозрачности заливки': { en: 'a fill’s opacity', uk: 'непрозорість заливки' },
  'непрозрачности градиента': { en: 'a gradient’s opacity', uk: 'непрозорість градієнта' },
  'точек градиента': { en: 'a gradient’s colors', uk: 'кольори градієнта' },
  'начала градиента': { en: 'a gradient’s start', uk: 'початок градієнта' },
  'конца градиента': { en: 'a gradient’s end', uk: 'кінець градієнта' },
  'фокуса градиента': { en: 'a gradient’s focus', uk: 'фокус градієнта' },
  'угла градиента': { en: 'a gradient’s angle', uk: 'кут градієнта' },
  'позиции фигуры': { en: 'the position of a shape that shares its fill', uk: 'позицію фігури зі спільною заливкою' },
  'позиции фигуры с градиентом': { en: 'the position of a shape with a gradient', uk: 'позицію фігури з градієнтом' },
} satisfies AreaTexts;
