import type { AreaTexts } from '#platform';

/** Why a layer can't go out as Lottie or as a sticker, and what to do about it. */
export default {
  '«{v0}»: preserved SVG artwork remains vector in SVG and is rendered in PNG/video. Lottie/TGS requires separate compatible vector paths.':
    {
      ru: '«{v0}» — цельная картинка, а Lottie и стикерам нужны контуры. Уберите в дизайне (SVG сначала добавьте туда) тени, мягкие маски и режимы наложения, нажмите там «Анимировать», скопируйте слои сюда и удалите этот.',
      en: '“{v0}” is one whole picture, and Lottie and stickers need paths. In the design (add an SVG there first), remove shadows, soft masks and blend modes, press “Animate”, copy the layers here and delete this one.',
      uk: '«{v0}» — суцільна картинка, а Lottie та стикерам потрібні контури. Приберіть у дизайні (SVG спершу додайте туди) тіні, м’які маски й режими накладання, натисніть там «Анімувати», скопіюйте шари сюди та видаліть цей.',
    },
  '«{v0}»: Lottie и стикеры не показывают эмодзи, фото, угловые градиенты и размытый фон. Уберите их в дизайне (SVG сначала добавьте туда), нажмите там «Анимировать», скопируйте слои сюда и удалите этот.':
    {
      en: '“{v0}”: Lottie and stickers don’t show emoji, photos, angular gradients and blurred backgrounds. Remove them in the design (add an SVG there first), press “Animate”, copy the layers here and delete this one.',
      uk: '«{v0}»: Lottie та стикери не показують емодзі, фото, кутові градієнти й розмите тло. Приберіть їх у дизайні (SVG спершу додайте туди), натисніть там «Анімувати», скопіюйте шари сюди та видаліть цей.',
    },
  '«{v0}»: изображения поддерживаются в SVG, PNG и видео. Для векторного Lottie/TGS замените изображение векторными элементами.':
    {
      ru: '«{v0}» — изображение, его видно в SVG, PNG и видео. Для Lottie и стикера замените его фигурами.',
      en: '“{v0}” is an image, which SVG, PNG and video keep. For Lottie and stickers, replace it with shapes.',
      uk: '«{v0}» — зображення, його видно в SVG, PNG і відео. Для Lottie та стикера замініть його фігурами.',
    },
  '«{v0}» — изменение скорости и повтор доступны в SVG, PNG и видео. Для Lottie/TGS сбросьте время источника.': {
    ru: '«{v0}»: другая скорость и повтор видны в SVG, PNG и видео. Для Lottie и стикера откройте «Время слоя» и нажмите «Сбросить скорость».',
    en: '“{v0}” changes its speed or repeats, which SVG, PNG and video keep. For Lottie and stickers, open “Layer time” and press “Reset speed”.',
    uk: '«{v0}»: іншу швидкість і повтор видно в SVG, PNG і відео. Для Lottie та стикера відкрийте «Час шару» й натисніть «Скинути швидкість».',
  },
  '«{v0}»: скруглённый viewport композиции поддерживается в SVG, PNG и видео. Для Lottie/TGS отключите скруглённую обрезку.':
    {
      ru: '«{v0}»: композиция обрезана скруглённой рамкой, она видна в SVG, PNG и видео. Для Lottie и стикера отключите обрезку.',
      en: '“{v0}” is cropped to rounded corners. SVG, PNG and video keep that; for Lottie and stickers, turn cropping off.',
      uk: '«{v0}»: композицію обрізано заокругленою рамкою, її видно в SVG, PNG і відео. Для Lottie та стикера вимкніть обрізання.',
    },
  '«{v0}»: SVG clipping is preserved in SVG, PNG and video. Lottie/TGS clipping export is not supported; remove the clip before vector export.':
    {
      ru: '«{v0}»: обрезка не переносится в Lottie и стикер, потому что внутри движется группа, есть фон или та же композиция показана с другой обрезкой.',
      en: '“{v0}” has a clip that Lottie and stickers can’t show: a group moves within it, there is a background, or the same composition is shown with another clip.',
      uk: '«{v0}»: обрізання не переноситься в Lottie та стикер, бо всередині рухається група, є тло або ту саму композицію показано з іншим обрізанням.',
    },
  '«{v0}»: Перед экспортом в TGS градиентная обводка преобразуется в векторный контур.': {
    ru: '«{v0}»: градиентная обводка ещё не превращена в контур. Подождите, пока он подготовится.',
    en: '“{v0}” has a gradient stroke that isn’t turned into a path yet. Wait until it is prepared.',
    uk: '«{v0}»: градієнтне обведення ще не перетворено на контур. Зачекайте, доки він підготується.',
  },

  '«{v0}»: SVG gradient has a singular or numerically unstable transform.': {
    ru: '«{v0}»: градиент сжат в линию. Задайте его заново.',
    en: '“{v0}” has a gradient that is squeezed into a line. Set it again.',
    uk: '«{v0}»: градієнт стиснуто в лінію. Задайте його наново.',
  },
  '«{v0}»: SVG gradient width must stay positive during the animation.': {
    ru: '«{v0}»: у слоя с градиентом ширина доходит до нуля. Оставьте ей хотя бы 1 пиксель.',
    en: '“{v0}” has a gradient, and its width reaches zero. Keep it at 1 pixel or more.',
    uk: '«{v0}»: у шару з градієнтом ширина доходить до нуля. Залиште їй хоча б 1 піксель.',
  },
  '«{v0}»: SVG gradient height must stay positive during the animation.': {
    ru: '«{v0}»: у слоя с градиентом высота доходит до нуля. Оставьте ей хотя бы 1 пиксель.',
    en: '“{v0}” has a gradient, and its height reaches zero. Keep it at 1 pixel or more.',
    uk: '«{v0}»: у шару з градієнтом висота доходить до нуля. Залиште їй хоча б 1 піксель.',
  },
  '«{v0}»: SVG radial gradient with a repeating or non-contained focal circle requires a different vector representation.':
    {
      ru: '«{v0}»: у кругового градиента слишком большая середина. Уменьшите её или выберите другой градиент.',
      en: '“{v0}” has a radial gradient whose middle is too large. Make it smaller or choose another gradient.',
      uk: '«{v0}»: у кругового градієнта завелика середина. Зменште її або виберіть інший градієнт.',
    },
  '«{v0}»: SVG radial gradient focal point at or outside its circle cannot be represented by native Lottie without changing its appearance.':
    {
      ru: '«{v0}»: фокус кругового градиента лежит вне круга. Переместите его внутрь.',
      en: '“{v0}” has a radial gradient whose focal point lies outside its circle. Move it inside.',
      uk: '«{v0}»: фокус кругового градієнта лежить поза колом. Перемістіть його всередину.',
    },
  '«{v0}»: Elliptical, sheared or size-animated SVG radial gradient stroke requires conversion to a filled outline.': {
    ru: '«{v0}»: круговой градиент обводки ещё не превращён в контур. Подождите, пока он подготовится.',
    en: '“{v0}” has a stroke with a radial gradient that isn’t turned into a path yet. Wait until it is prepared.',
    uk: '«{v0}»: круговий градієнт обведення ще не перетворено на контур. Зачекайте, доки він підготується.',
  },
  '«{v0}»: SVG {v1} gradient requires more than 128 periods; enlarge its gradient before vector export.': {
    ru: '«{v0}»: градиент повторяется больше 128 раз. Сделайте его крупнее.',
    en: '“{v0}” has a gradient that repeats more than 128 times. Make it larger.',
    uk: '«{v0}»: градієнт повторюється понад 128 разів. Зробіть його більшим.',
  },
  '«{v0}»: SVG {v1} gradient requires more than 2048 color stops; simplify its repetitions before vector export.': {
    ru: '«{v0}»: в повторах градиента слишком много цветов. Сделайте его крупнее или уберите часть цветов.',
    en: '“{v0}” has a repeating gradient with too many colors. Make it larger or remove some of them.',
    uk: '«{v0}»: у повторах градієнта забагато кольорів. Зробіть його більшим або приберіть частину кольорів.',
  },
  'Unsupported vector color “{v0}”. Use a hex color before exporting.': {
    ru: 'Цвет «{v0}» не подходит для экспорта. Выберите его заново в палитре.',
    en: 'The color “{v0}” can’t be exported. Choose it again in the palette.',
    uk: 'Колір «{v0}» не підходить для експорту. Виберіть його наново в палітрі.',
  },

  '«{v0}»: не удалось вычислить векторный контур.': {
    ru: '«{v0}»: не удалось вычислить контур. Упростите слой или уберите обрезку.',
    en: 'The paths of “{v0}” couldn’t be worked out. Simplify the layer or remove its clip.',
    uk: '«{v0}»: не вдалося обчислити контур. Спростіть шар або приберіть обрізання.',
  },
  '«{v0}»: векторная операция превышает 20000 точек.': {
    ru: '«{v0}»: в контуре больше 20 000 точек. Упростите слой.',
    en: '“{v0}” has paths of more than 20,000 points. Simplify the layer.',
    uk: '«{v0}»: у контурі понад 20 000 точок. Спростіть шар.',
  },
  '«{v0}»: контур превышает 2 МиБ.': {
    ru: '«{v0}»: контур больше 2 МБ. Упростите слой.',
    en: '“{v0}” has a path of more than 2 MB. Simplify the layer.',
    uk: '«{v0}»: контур більший за 2 МБ. Спростіть шар.',
  },
  '«{v0}»: объединение контуров превышает 20000 точек.': {
    ru: '«{v0}»: в слое и его обрезке вместе больше 20 000 точек. Упростите их.',
    en: '“{v0}” and its clip have more than 20,000 points together. Simplify them.',
    uk: '«{v0}»: у шарі та його обрізанні разом понад 20 000 точок. Спростіть їх.',
  },
  '«{v0}»: подготовка превышает 200000 векторных точек во всех кадрах. Сократите длительность, FPS или сложность контуров.':
    {
      en: '“{v0}” takes more than 200,000 points over all frames. Shorten the animation, lower its frame rate or simplify the paths.',
      uk: '«{v0}»: у всіх кадрах разом понад 200 000 точок. Зменште тривалість або частоту кадрів чи спростіть контури.',
    },
  '«{v0}»: анимация контуров превышает 200000 векторных точек. Сократите длительность, FPS или количество контуров.': {
    en: '“{v0}” takes more than 200,000 points as an animated path. Shorten the animation, lower its frame rate or use fewer paths.',
    uk: '«{v0}»: анімація контурів містить понад 200 000 точок. Зменште тривалість, частоту кадрів або кількість контурів.',
  },
  '«{v0}»: требуется больше 10801 векторных кадров. Сократите длительность или FPS.': {
    en: '“{v0}” changes on more than 10,801 frames. Shorten the animation or lower its frame rate.',
    uk: '«{v0}»: потрібно понад 10 801 кадр. Зменште тривалість або частоту кадрів.',
  },
  'Для подготовки векторов допустимо до 180 секунд и 60 FPS.': {
    ru: 'Для подготовки векторов допустимо до 180 секунд и 60 fps.',
    en: 'Vector files can last up to 180 seconds at up to 60 fps.',
    uk: 'Векторні файли можуть тривати до 180 секунд із частотою до 60 fps.',
  },
  'Для подготовки проекта допустимо до 40000 векторных кадров суммарно. Сократите длительность, FPS или число анимированных контуров.':
    {
      en: 'All animated paths together change on more than 40,000 frames. Shorten the animation, lower its frame rate or animate fewer paths.',
      uk: 'Усі анімовані контури разом змінюються понад 40 000 разів. Зменште тривалість, частоту кадрів або кількість анімованих контурів.',
    },

  'Animation exceeds safe export limits (180 seconds, 60 FPS, 200 layers).': {
    ru: 'Анимация слишком большая: экспортируется до 180 секунд, 60 fps и 200 слоёв.',
    en: 'The animation is too large: up to 180 seconds, 60 fps and 200 layers can be exported.',
    uk: 'Анімація завелика: експортується до 180 секунд, 60 fps і 200 шарів.',
  },
  'Animation exceeds the point and keyframe export limit.': {
    ru: 'В анимации слишком много точек и ключей. Упростите контуры или анимируйте масштаб вместо размера.',
    en: 'The animation has too many points and keyframes. Simplify its paths, or animate scale in place of size.',
    uk: 'В анімації забагато точок і ключів. Спростіть контури або анімуйте масштаб замість розміру.',
  },
  'Animation contains non-finite numbers.': {
    ru: 'В анимации есть недопустимые числа. Проверьте размеры и ключи слоёв.',
    en: 'The animation has invalid numbers. Check the sizes and keyframes of its layers.',
    uk: 'В анімації є неприпустимі числа. Перевірте розміри та ключі шарів.',
  },
} satisfies AreaTexts;
