import type { AreaTexts } from '#platform';

/** The effects that a layer can carry: their categories, names and descriptions. English names follow After Effects. */
export default {
  Размытие: { en: 'Blur', uk: 'Розмиття' },
  'Свет и тень': { en: 'Light and shadow', uk: 'Світло й тінь' },
  Контур: { en: 'Outline', uk: 'Контур' },
  Цвет: { en: 'Color', uk: 'Колір' },
  Стилизация: { en: 'Stylize', uk: 'Стилізація' },
  Искажения: { en: 'Distort', uk: 'Спотворення' },
  Переходы: { en: 'Transitions', uk: 'Переходи' },

  'Размытие по Гауссу': { en: 'Gaussian blur', uk: 'Розмиття за Гаусом' },
  'Мягко размывает изображение во всех направлениях.': {
    en: 'Softly blurs the image in all directions.',
    uk: 'М’яко розмиває зображення в усіх напрямках.',
  },
  'Размытие по осям': { en: 'Axis blur', uk: 'Розмиття за осями' },
  'Независимое горизонтальное и вертикальное размытие.': {
    en: 'Blurs horizontally and vertically by separate amounts.',
    uk: 'Незалежне горизонтальне й вертикальне розмиття.',
  },
  'Быстрое размытие': { en: 'Fast box blur', uk: 'Швидке розмиття' },
  'Размывает изображение за несколько проходов. Чем больше проходов, тем ровнее переход.': {
    en: 'Blurs the image in several passes. More passes make a smoother blur.',
    uk: 'Розмиває зображення за кілька проходів. Що більше проходів, то рівніший перехід.',
  },
  'Размытие боке': { en: 'Bokeh blur', uk: 'Розмиття боке' },
  'Размывает изображение, как объектив вне фокуса: светлые участки расплываются яркими пятнами.': {
    en: 'Blurs the image like a lens out of focus: light areas spread into bright spots.',
    uk: 'Розмиває зображення, як об’єктив поза фокусом: світлі ділянки розпливаються яскравими плямами.',
  },
  'Направленное размытие': { en: 'Directional blur', uk: 'Спрямоване розмиття' },
  'Размывает вдоль выбранного угла с симметричным усреднением и сохранением прозрачности.': {
    en: 'Blurs evenly both ways along the chosen angle and keeps transparency.',
    uk: 'Розмиває вздовж вибраного кута із симетричним усередненням і збереженням прозорості.',
  },
  'Мягкий фокус': { en: 'Soft focus', uk: 'М’який фокус' },
  'Осветляет изображение рассеянным светом его размытой копии.': {
    en: 'Lightens the image with the diffuse light of its blurred copy.',
    uk: 'Освітлює зображення розсіяним світлом його розмитої копії.',
  },

  Свечение: { en: 'Glow', uk: 'Світіння' },
  'Цветной мягкий ореол вокруг контура.': {
    en: 'A soft colored halo around the outline.',
    uk: 'М’який кольоровий ореол навколо контуру.',
  },
  'Световой блик': { en: 'Light sweep', uk: 'Світловий відблиск' },
  'Мягкая световая полоса проходит слева направо внутри изображения. Анимируйте положение блика.': {
    en: 'A soft band of light passes through the image from left to right. Animate its position.',
    uk: 'М’яка світлова смуга проходить зліва направо всередині зображення. Анімуйте положення відблиску.',
  },
  'Падающая тень': { en: 'Drop shadow', uk: 'Відкинута тінь' },
  'Тень с независимым смещением, мягкостью и цветом.': {
    en: 'A shadow with its own offset, softness and color.',
    uk: 'Тінь із власним зсувом, м’якістю та кольором.',
  },
  'Внутренняя тень': { en: 'Inner shadow', uk: 'Внутрішня тінь' },
  'Затемняет внутренний край фигуры, создавая глубину.': {
    en: 'Darkens the inner edge of the shape to add depth.',
    uk: 'Затемнює внутрішній край фігури, створюючи глибину.',
  },
  'Световое свечение': { en: 'Light glow', uk: 'Світлове сяйво' },
  'Создаёт мягкое свечение от светлых участков. Порог выбирает источники света, смешивание меняет цвет ореола.': {
    en: 'Makes light areas glow softly. The threshold picks the light sources, and the blend changes the halo’s color.',
    uk: 'Створює м’яке сяйво від світлих ділянок. Поріг вибирає джерела світла, змішування змінює колір ореолу.',
  },
  'Скос края': { en: 'Bevel', uk: 'Скіс краю' },
  'Освещает и затеняет противоположные стороны внутреннего края.': {
    en: 'Lights one side of the inner edge and shades the opposite one.',
    uk: 'Освітлює й затінює протилежні боки внутрішнього краю.',
  },
  Виньетка: { en: 'Vignette', uk: 'Віньєтка' },
  'Плавно закрашивает углы и края, выделяя середину.': {
    en: 'Gently paints over the corners and edges to bring out the center.',
    uk: 'Плавно зафарбовує кути й краї, виділяючи середину.',
  },

  'Внешняя обводка': { en: 'Outer stroke', uk: 'Зовнішнє обведення' },
  'Добавляет цветную обводку снаружи готового изображения слоя.': {
    en: 'Adds a colored stroke around the layer’s finished image.',
    uk: 'Додає кольорове обведення зовні готового зображення шару.',
  },
  'Выделение краёв': { en: 'Find edges', uk: 'Виділення країв' },
  'Превращает границы цветов в линии на выбранном фоне.': {
    en: 'Turns the edges between colors into lines on the chosen background.',
    uk: 'Перетворює межі кольорів на лінії на вибраному тлі.',
  },
  'Слияние форм': { en: 'Merge forms', uk: 'Злиття форм' },
  'Размывает формы и снова делает край чётким: близкие формы сливаются, как капли.': {
    en: 'Blurs forms and sharpens the edge again, so that close forms flow together like drops.',
    uk: 'Розмиває форми й знову робить край чітким: близькі форми зливаються, як краплі.',
  },
  'Неоновый контур': { en: 'Neon outline', uk: 'Неоновий контур' },
  'Обводит край светящейся трубкой.': {
    en: 'Traces the edge with a glowing tube.',
    uk: 'Обводить край трубкою, що світиться.',
  },

  Яркость: { en: 'Brightness', uk: 'Яскравість' },
  'Прибавляет или убавляет яркость цветовых каналов.': {
    en: 'Makes the color channels brighter or darker.',
    uk: 'Додає або зменшує яскравість колірних каналів.',
  },
  Контраст: { en: 'Contrast', uk: 'Контраст' },
  'Раздвигает или сближает светлые и тёмные тона.': {
    en: 'Moves light and dark tones apart or closer together.',
    uk: 'Розсуває або зближує світлі й темні тони.',
  },
  Насыщенность: { en: 'Saturation', uk: 'Насиченість' },
  'Усиливает или приглушает насыщенность цветов.': {
    en: 'Makes colors more vivid or more muted.',
    uk: 'Посилює або приглушує насиченість кольорів.',
  },
  'Цветовой тон': { en: 'Hue', uk: 'Відтінок' },
  'Поворачивает оттенки по цветовому кругу.': {
    en: 'Turns the hues around the color wheel.',
    uk: 'Повертає відтінки по колірному колу.',
  },
  'Чёрно-белое': { en: 'Grayscale', uk: 'Чорно-біле' },
  'Плавно переводит изображение в оттенки серого.': {
    en: 'Gradually turns the image to shades of gray.',
    uk: 'Плавно переводить зображення у відтінки сірого.',
  },
  Сепия: { en: 'Sepia', uk: 'Сепія' },
  'Добавляет тёплые коричневые тона старой фотографии.': {
    en: 'Adds the warm brown tones of an old photo.',
    uk: 'Додає теплі коричневі тони старої фотографії.',
  },
  Инверсия: { en: 'Invert', uk: 'Інверсія' },
  'Меняет цвета на противоположные, сохраняя прозрачность.': {
    en: 'Swaps colors for their opposites and keeps transparency.',
    uk: 'Змінює кольори на протилежні, зберігаючи прозорість.',
  },
  'Цветная заливка': { en: 'Fill', uk: 'Заливка кольором' },
  'Смешивает исходное изображение с выбранным цветом.': {
    en: 'Blends the original image with the chosen color.',
    uk: 'Змішує початкове зображення з вибраним кольором.',
  },
  Дуотон: { en: 'Duotone', uk: 'Дуотон' },
  'Окрашивает тени и светлые участки в два выбранных цвета.': {
    en: 'Colors the shadows and highlights with two chosen colors.',
    uk: 'Забарвлює тіні й світлі ділянки у два вибрані кольори.',
  },
  Уровни: { en: 'Levels', uk: 'Рівні' },
  'Входные и выходные точки чёрного и белого, гамма полутонов. RGB-диапазон 0–255 с отсечением.': {
    en: 'Input and output points of black and white, and the midtone gamma. The RGB range is 0–255, and values beyond it are clipped.',
    uk: 'Вхідні та вихідні точки чорного й білого, гамма півтонів. RGB-діапазон 0–255 з відсіканням.',
  },
  Экспозиция: { en: 'Exposure', uk: 'Експозиція' },
  'Экспозиция в ступенях, смещение и гамма. Вычисления в линейном свете с сохранением прозрачности.': {
    en: 'Exposure in stops, offset and gamma. Works in linear light and keeps transparency.',
    uk: 'Експозиція в ступенях, зсув і гамма. Обчислення в лінійному світлі зі збереженням прозорості.',
  },
  'Микшер каналов': { en: 'Channel mixer', uk: 'Мікшер каналів' },
  'Смешивает исходные RGB-каналы матрицей коэффициентов и добавляет постоянную поправку к каждому выходному каналу.': {
    en: 'Mixes each output channel from the original RGB channels and adds a constant to it.',
    uk: 'Змішує початкові RGB-канали матрицею коефіцієнтів і додає сталу поправку до кожного вихідного каналу.',
  },
  'Цветовой баланс': { en: 'Color balance', uk: 'Колірний баланс' },
  'Независимая коррекция RGB в тенях, полутонах и светах с плавными переходами между диапазонами.': {
    en: 'Corrects RGB separately in shadows, midtones and highlights, with smooth transitions between them.',
    uk: 'Незалежна корекція RGB у тінях, півтонах і світлих ділянках із плавними переходами між діапазонами.',
  },
  Тритон: { en: 'Tritone', uk: 'Тритон' },
  'Окрашивает тени, полутона и свет в три выбранных цвета.': {
    en: 'Colors the shadows, midtones and highlights with three chosen colors.',
    uk: 'Забарвлює тіні, півтони й світло у три вибрані кольори.',
  },
  'Баланс белого': { en: 'White balance', uk: 'Баланс білого' },
  'Меняет температуру света и смещает оттенки между зелёным и пурпурным.': {
    en: 'Changes the temperature of the light and shifts hues between green and magenta.',
    uk: 'Змінює температуру світла та зсуває відтінки між зеленим і пурпуровим.',
  },
  'Кривые RGB': { en: 'RGB curves', uk: 'Криві RGB' },
  'Настраивает плавную общую кривую RGB в трёх точках. Чёрный и белый остаются на месте.': {
    en: 'Shapes one smooth RGB curve at three points. Black and white stay in place.',
    uk: 'Налаштовує плавну спільну криву RGB у трьох точках. Чорний і білий залишаються на місці.',
  },
  'Градиентная заливка': { en: 'Gradient ramp', uk: 'Градієнтна заливка' },
  'Красит слой от первой точки ко второй. Координаты отсчитываются от левого верхнего угла.': {
    en: 'Colors the layer from the first point to the second. Coordinates start at the top left corner.',
    uk: 'Фарбує шар від першої точки до другої. Координати відлічуються від лівого верхнього кута.',
  },
  'Тон и насыщенность': { en: 'Hue/saturation', uk: 'Відтінок і насиченість' },
  'Сдвигает оттенки и меняет насыщенность и светлоту цветов.': {
    en: 'Shifts hues and changes the saturation and lightness of colors.',
    uk: 'Зсуває відтінки та змінює насиченість і світлоту кольорів.',
  },
  'Цветовой баланс HLS': { en: 'Color balance (HLS)', uk: 'Колірний баланс HLS' },
  'Настраивает цвета по тону, светлоте и насыщенности.': {
    en: 'Adjusts colors by hue, lightness and saturation.',
    uk: 'Налаштовує кольори за відтінком, світлотою та насиченістю.',
  },
  Сочность: { en: 'Vibrance', uk: 'Соковитість' },
  'Оживляет приглушённые цвета мягче, чем насыщенность.': {
    en: 'Livens up muted colors more gently than saturation does.',
    uk: 'Оживляє приглушені кольори м’якше, ніж насиченість.',
  },
  'Чёрно-белый микшер': { en: 'Black & white', uk: 'Чорно-білий мікшер' },
  'Переводит цвета в оттенки серого с выбранной долей каждого канала. Серый можно подкрасить.': {
    en: 'Turns colors to shades of gray with a chosen share of each channel. The gray can be tinted.',
    uk: 'Переводить кольори у відтінки сірого з вибраною часткою кожного каналу. Сірий можна підфарбувати.',
  },
  Фотофильтр: { en: 'Photo filter', uk: 'Фотофільтр' },
  'Окрашивает изображение, как цветное стекло перед объективом.': {
    en: 'Colors the image like tinted glass in front of a lens.',
    uk: 'Забарвлює зображення, як кольорове скло перед об’єктивом.',
  },
  'Один цвет': { en: 'Leave color', uk: 'Один колір' },
  'Оставляет выбранный цвет, а всё остальное обесцвечивает.': {
    en: 'Keeps the chosen color and turns everything else gray.',
    uk: 'Залишає вибраний колір, а все інше знебарвлює.',
  },
  'Замена цвета': { en: 'Change to color', uk: 'Заміна кольору' },
  'Перекрашивает выбранный цвет и близкие к нему оттенки в другой.': {
    en: 'Recolors the chosen color and shades close to it.',
    uk: 'Перефарбовує вибраний колір і близькі до нього відтінки в інший.',
  },
  'Цветовая карта': { en: 'Colorama', uk: 'Колірна карта' },
  'Заменяет яркость кругом из четырёх цветов. Анимируйте фазу, чтобы провернуть круг.': {
    en: 'Replaces brightness with a wheel of four colors. Animate the phase to turn the wheel.',
    uk: 'Замінює яскравість колом із чотирьох кольорів. Анімуйте фазу, щоб прокрутити коло.',
  },
  Автоконтраст: { en: 'Auto contrast', uk: 'Автоконтраст' },
  'Отсекает края диапазона и растягивает остальные тона от чёрного до белого.': {
    en: 'Clips the ends of the range and stretches the other tones from black to white.',
    uk: 'Відсікає краї діапазону й розтягує решту тонів від чорного до білого.',
  },
  'Четырёхцветный градиент': { en: '4-color gradient', uk: 'Чотириколірний градієнт' },
  'Красит слой плавными переходами между четырьмя точками. Координаты точек — доли размера слоя.': {
    en: 'Colors the layer with smooth blends between four points. Their coordinates are shares of the layer’s size.',
    uk: 'Фарбує шар плавними переходами між чотирма точками. Координати точок — частки розміру шару.',
  },
  'Перестановка каналов': { en: 'Shift channels', uk: 'Перестановка каналів' },
  'Берёт каждый канал из выбранного исходного: 1 — красный, 2 — зелёный, 3 — синий, 4 — прозрачность.': {
    en: 'Takes each channel from a chosen original one: 1 is red, 2 is green, 3 is blue, 4 is alpha.',
    uk: 'Бере кожен канал із вибраного початкового: 1 — червоний, 2 — зелений, 3 — синій, 4 — прозорість.',
  },

  Постеризация: { en: 'Posterize', uk: 'Постеризація' },
  'Сокращает число уровней каждого цветового канала.': {
    en: 'Reduces the number of levels in each color channel.',
    uk: 'Скорочує кількість рівнів кожного колірного каналу.',
  },
  Порог: { en: 'Threshold', uk: 'Поріг' },
  'Превращает изображение в чёрно-белый трафарет.': {
    en: 'Turns the image into a black-and-white stencil.',
    uk: 'Перетворює зображення на чорно-білий трафарет.',
  },
  Резкость: { en: 'Sharpen', uk: 'Різкість' },
  'Усиливает локальные границы цветовых переходов.': {
    en: 'Strengthens the edges between neighboring colors.',
    uk: 'Посилює локальні межі колірних переходів.',
  },
  Тиснение: { en: 'Emboss', uk: 'Тиснення' },
  'Создаёт рельеф по световым переходам изображения.': {
    en: 'Makes a relief from the light and dark of the image.',
    uk: 'Створює рельєф за світловими переходами зображення.',
  },
  Зерно: { en: 'Grain', uk: 'Зерно' },
  'Добавляет детерминированную текстуру внутри видимой области слоя.': {
    en: 'Adds a texture to the visible part of the layer. It’s the same every time.',
    uk: 'Додає детерміновану текстуру всередині видимої області шару.',
  },
  Соляризация: { en: 'Solarize', uk: 'Соляризація' },
  'Обращает яркие значения каждого канала после заданного порога.': {
    en: 'Inverts the bright values of each channel above the threshold.',
    uk: 'Інвертує яскраві значення кожного каналу після заданого порога.',
  },
  'Цветовой цикл': { en: 'Color cycle', uk: 'Колірний цикл' },
  'Заменяет яркость оттенками спектра. Анимируйте фазу, чтобы сдвинуть цвета.': {
    en: 'Replaces brightness with the hues of the spectrum. Animate the phase to shift the colors.',
    uk: 'Замінює яскравість відтінками спектра. Анімуйте фазу, щоб зсунути кольори.',
  },
  'Контурная резкость': { en: 'Unsharp mask', uk: 'Контурна різкість' },
  'Усиливает детали по разности между изображением и его размытой копией.': {
    en: 'Brings out detail by the difference between the image and its blurred copy.',
    uk: 'Посилює деталі за різницею між зображенням і його розмитою копією.',
  },
  Мозаика: { en: 'Mosaic', uk: 'Мозаїка' },
  'Собирает изображение из одноцветных квадратов.': {
    en: 'Builds the image from squares of a single color.',
    uk: 'Складає зображення з одноколірних квадратів.',
  },
  'Строки экрана': { en: 'Scan lines', uk: 'Рядки екрана' },
  'Накладывает горизонтальные строки старого экрана.': {
    en: 'Lays the horizontal lines of an old screen over the layer.',
    uk: 'Накладає горизонтальні рядки старого екрана.',
  },
  Комикс: { en: 'Cartoon', uk: 'Комікс' },
  'Оставляет несколько тонов и обводит границы цветов, как в рисованном кадре.': {
    en: 'Keeps a few tones and outlines the edges between colors, like a drawn frame.',
    uk: 'Залишає кілька тонів і обводить межі кольорів, як у мальованому кадрі.',
  },
  Эхо: { en: 'Echo', uk: 'Відлуння' },
  'Оставляет за слоем ряд затухающих копий.': {
    en: 'Leaves a row of fading copies behind the layer.',
    uk: 'Залишає за шаром низку копій, що згасають.',
  },
  Сетка: { en: 'Grid', uk: 'Сітка' },
  'Рисует поверх слоя сетку из прямых линий.': {
    en: 'Draws a grid of straight lines over the layer.',
    uk: 'Малює поверх шару сітку з прямих ліній.',
  },
  'Шахматный узор': { en: 'Checkerboard', uk: 'Шаховий візерунок' },
  'Покрывает слой клетками двух цветов.': {
    en: 'Covers the layer with squares of two colors.',
    uk: 'Покриває шар клітинками двох кольорів.',
  },
  'Минимум и максимум': { en: 'Minimax', uk: 'Мінімум і максимум' },
  'Расширяет светлые или тёмные участки внутри слоя.': {
    en: 'Spreads the light or the dark areas within the layer.',
    uk: 'Розширює світлі або темні ділянки всередині шару.',
  },
  'Сплошной фон': { en: 'Solid composite', uk: 'Суцільне тло' },
  'Подкладывает под слой цветной прямоугольник его размера.': {
    en: 'Puts a colored rectangle of the layer’s size behind it.',
    uk: 'Підкладає під шар кольоровий прямокутник його розміру.',
  },

  'Турбулентное искажение': { en: 'Turbulent displace', uk: 'Турбулентне спотворення' },
  'Искажает контур процедурным шумом; фазу можно анимировать ключами.': {
    en: 'Distorts the outline with procedural noise. The phase can be animated with keyframes.',
    uk: 'Спотворює контур процедурним шумом; фазу можна анімувати ключами.',
  },
  'Разделение RGB': { en: 'RGB split', uk: 'Розділення RGB' },
  'Раздвигает красный, зелёный и синий каналы.': {
    en: 'Moves the red, green and blue channels apart.',
    uk: 'Розсуває червоний, зелений і синій канали.',
  },
  Видеопомехи: { en: 'Glitch', uk: 'Відеозавади' },
  'Сдвигает горизонтальные полосы по карте шума. Фаза меняет смещение полос.': {
    en: 'Shifts horizontal bands by a noise map. The phase changes how far they move.',
    uk: 'Зсуває горизонтальні смуги за картою шуму. Фаза змінює зсув смуг.',
  },
  'Неровные края': { en: 'Roughen edges', uk: 'Нерівні краї' },
  'Разъедает края процедурным шумом. Анимируйте фазу, чтобы они шевелились.': {
    en: 'Eats away the edges with procedural noise. Animate the phase to make them move.',
    uk: 'Роз’їдає краї процедурним шумом. Анімуйте фазу, щоб вони ворушилися.',
  },
  Волна: { en: 'Wave', uk: 'Хвиля' },
  'Изгибает изображение ровными волнами. Анимируйте фазу, чтобы волны бежали.': {
    en: 'Bends the image in even waves. Animate the phase to make them run.',
    uk: 'Вигинає зображення рівними хвилями. Анімуйте фазу, щоб хвилі бігли.',
  },
  Рябь: { en: 'Ripple', uk: 'Брижі' },
  'Колышет изображение, как отражение в воде. Анимируйте фазу, чтобы рябь двигалась.': {
    en: 'Sways the image like a reflection in water. Animate the phase to make the ripples move.',
    uk: 'Колише зображення, як відображення у воді. Анімуйте фазу, щоб брижі рухалися.',
  },
  Сдвиг: { en: 'Offset', uk: 'Зсув' },
  'Сдвигает изображение слоя, не меняя его положения.': {
    en: 'Shifts the layer’s image without changing its position.',
    uk: 'Зсуває зображення шару, не змінюючи його положення.',
  },

  'Цветовой ключ': { en: 'Color key', uk: 'Колірний ключ' },
  'Делает выбранный цвет и близкие к нему оттенки прозрачными.': {
    en: 'Makes the chosen color and shades close to it transparent.',
    uk: 'Робить вибраний колір і близькі до нього відтінки прозорими.',
  },
  'Ключ яркости': { en: 'Luma key', uk: 'Ключ яскравості' },
  'Убирает тёмные или светлые участки с плавным переходом на пороге.': {
    en: 'Removes the dark or the light areas, with a soft transition at the threshold.',
    uk: 'Прибирає темні або світлі ділянки з плавним переходом на порозі.',
  },
  'Сжатие маски': { en: 'Matte choker', uk: 'Стиснення маски' },
  'Сдвигает прозрачный край внутрь, сохраняя цвет изображения.': {
    en: 'Moves the transparent edge inward and keeps the image’s colors.',
    uk: 'Зсуває прозорий край усередину, зберігаючи колір зображення.',
  },
  'Сдвиг края маски': { en: 'Simple choker', uk: 'Зсув краю маски' },
  'Сжимает прозрачный край внутрь, а при отрицательном значении расширяет его наружу.': {
    en: 'Draws the transparent edge inward, or spreads it outward when the value is negative.',
    uk: 'Стискає прозорий край усередину, а за від’ємного значення розширює його назовні.',
  },

  'Линейное вытеснение': { en: 'Linear wipe', uk: 'Лінійне витіснення' },
  'Скрывает слой за движущейся прямой. При 0° край движется вправо.': {
    en: 'Hides the layer behind a moving straight edge. At 0° it moves to the right.',
    uk: 'Приховує шар за рухомою прямою. За 0° край рухається праворуч.',
  },
  Створки: { en: 'Barn doors', uk: 'Стулки' },
  'Две створки скрывают слой от краёв к центру.': {
    en: 'Two doors close over the layer from its edges to the center.',
    uk: 'Дві стулки приховують шар від країв до центру.',
  },
  Растворение: { en: 'Dissolve', uk: 'Розчинення' },
  'Постепенно скрывает слой пятнами шума. Рисунок повторяется при перемотке.': {
    en: 'Gradually hides the layer in spots of noise. The pattern is the same each time you play it.',
    uk: 'Поступово приховує шар плямами шуму. Малюнок повторюється під час перемотування.',
  },
  Жалюзи: { en: 'Venetian blinds', uk: 'Жалюзі' },
  'Скрывает слой сужающимися полосами.': {
    en: 'Hides the layer in narrowing strips.',
    uk: 'Приховує шар смугами, що звужуються.',
  },
  'Радиальное вытеснение': { en: 'Radial wipe', uk: 'Радіальне витіснення' },
  'Скрывает слой за стрелкой, которая обходит его середину. При 0° она начинает сверху.': {
    en: 'Hides the layer behind a hand that sweeps around its center. At 0° it starts at the top.',
    uk: 'Приховує шар за стрілкою, що обходить його середину. За 0° вона починає згори.',
  },
  Диафрагма: { en: 'Iris wipe', uk: 'Діафрагма' },
  'Скрывает слой кругом, который сжимается к середине или раскрывается из неё.': {
    en: 'Hides the layer with a circle that closes to the center or opens from it.',
    uk: 'Приховує шар колом, яке стискається до середини або розкривається з неї.',
  },

  '«{v0}»: {v1} — эти эффекты поддерживаются в MP4, PNG и SVG. Для Lottie/TGS отключите их.': {
    en: '“{v0}”: {v1} — MP4, PNG and SVG keep these effects. Turn them off for Lottie and TGS.',
    uk: '«{v0}»: {v1} — ці ефекти підтримуються в MP4, PNG і SVG. Для Lottie/TGS вимкніть їх.',
  },
} satisfies AreaTexts;
