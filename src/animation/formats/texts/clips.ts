import type { AreaTexts } from '#platform';

/** Pictures, frames and video clips that come into a project, and the time of clips. */
export default {
  'Выберите готовый рендер из After Effects, CapCut или Alight Motion. Эффекты внутри кадров нельзя редактировать.': {
    en: 'Choose a finished render from After Effects, CapCut or Alight Motion. Effects inside the frames can’t be edited.',
    uk: 'Виберіть готовий рендер з After Effects, CapCut або Alight Motion. Ефекти всередині кадрів не редагуються.',
  },
  'Кадров в секунду': { en: 'Frames per second', uk: 'Кадрів за секунду' },
  'До 120 кадров и 8 МБ на проект. Клип начинается у курсора. Кадры за концом проекта останутся внутри группы.': {
    en: 'Up to 120 frames and 8 MB per project. The clip starts at the playhead. Frames past the project’s end stay inside the group.',
    uk: 'До 120 кадрів і 8 МБ на проєкт. Кліп починається від курсора. Кадри за кінцем проєкту залишаться всередині групи.',
  },
  'Короткое видео': { en: 'Short video', uk: 'Коротке відео' },
  'MP4, MOV, WebM · до 640 px · без звука и прозрачности': {
    en: 'MP4, MOV, WebM · up to 640 px · no sound or transparency',
    uk: 'MP4, MOV, WebM · до 640 px · без звуку та прозорості',
  },
  'Последовательность кадров': { en: 'Image sequence', uk: 'Послідовність кадрів' },
  'PNG, JPEG, WebP · до 2048 px · по номерам файлов': {
    en: 'PNG, JPEG, WebP · up to 2048 px · in the order of their numbers',
    uk: 'PNG, JPEG, WebP · до 2048 px · за номерами файлів',
  },
  'Читаем кадры…': { en: 'Reading frames…', uk: 'Читаємо кадри…' },
  'Проверьте количество кадров и частоту.': {
    en: 'Check the number of frames and the frame rate.',
    uk: 'Перевірте кількість кадрів і частоту.',
  },
  'Кадров в клипе: {v0}, а поместится {v1}. Сократите клип или уменьшите частоту видео.': {
    ru: 'Кадров в клипе: {v0}, а поместится {v1}. Обрежьте его или уменьшите частоту в «Импорте клипа».',
    en: 'The clip has {v0} frames, and {v1} fit in. Trim it, or lower its frame rate in “Import clip”.',
    uk: 'Кадрів у кліпі: {v0}, а поміститься {v1}. Обріжте його або зменште частоту в «Імпорті кліпу».',
  },
  'В проекте нет места для кадров клипа. Удалите лишние слои.': {
    en: 'The project has no room for a clip’s frames. Delete layers that you don’t need.',
    uk: 'У проєкті немає місця для кадрів кліпу. Видаліть зайві шари.',
  },
  'Частота видео снижена до {count} fps, чтобы оно поместилось.': {
    en: 'The video’s frame rate was lowered to {count} fps to make it fit.',
    uk: 'Частоту відео знижено до {count} fps, щоб воно помістилося.',
  },
  'Прозрачность видео не переносится: её заменяет чёрный цвет.': {
    en: 'The video’s transparency doesn’t come along: black takes its place.',
    uk: 'Прозорість відео не переноситься: її замінює чорний колір.',
  },
  'Видео не помещается даже с одним кадром в секунду. Обрежьте его.': {
    en: 'The video doesn’t fit, not even with one frame a second. Trim it.',
    uk: 'Відео не вміщується навіть з одним кадром на секунду. Обріжте його.',
  },
  'Клип не помещается в проект 8 МБ. Уменьшите частоту, размер или число кадров.': {
    en: 'The clip doesn’t fit into the project’s 8 MB. Lower the frame rate, the size or the number of frames.',
    uk: 'Кліп не вміщується в проєкт 8 МБ. Зменште частоту, розмір або кількість кадрів.',
  },
  'Все кадры должны быть одного размера, от 16 пикселей по стороне.': {
    en: 'All frames need the same size, at least 16 pixels a side.',
    uk: 'Усі кадри мають бути одного розміру, від 16 пікселів по стороні.',
  },
  'Выберите видео до 100 МБ.': { en: 'Choose a video of up to 100 MB.', uk: 'Виберіть відео до 100 МБ.' },
  'Нужен короткий видеоклип до 4096 × 2160.': {
    en: 'Choose a short video clip of up to 4096 × 2160.',
    uk: 'Потрібен короткий відеокліп до 4096 × 2160.',
  },
  'В этом файле нет видео, а звук добавить нельзя: фильмы здесь без звука.': {
    en: 'There’s no video in this file, and sound can’t be added: films here are silent.',
    uk: 'У цьому файлі немає відео, а звук додати не можна: фільми тут без звуку.',
  },
  'Не удалось прочитать видео. Выберите другой кодек или последовательность PNG.': {
    ru: 'Этот браузер не может прочитать видео. Сохраните его как MP4 (H.264).',
    en: 'This browser can’t read the video. Save it as MP4 (H.264).',
    uk: 'Цей браузер не може прочитати відео. Збережіть його як MP4 (H.264).',
  },

  'Обрезать слева': { en: 'Trim start', uk: 'Обрізати зліва' },
  'Обрезать справа': { en: 'Trim end', uk: 'Обрізати справа' },
  'Скорость источника': { en: 'Source speed', uk: 'Швидкість джерела' },
  Повторение: { en: 'Repetition', uk: 'Повторення' },
  'Один раз': { en: 'Once', uk: 'Один раз' },
  'По кругу': { en: 'Loop', uk: 'По колу' },
  'Туда-обратно': { en: 'Back and forth', uk: 'Туди й назад' },
  Реверс: { en: 'Reverse', uk: 'Реверс' },
  'Стоп-кадр': { en: 'Freeze frame', uk: 'Стоп-кадр' },
  'Смещение, с': { en: 'Offset, s', uk: 'Зсув, с' },
  'Кадр источника': { en: 'Source frame', uk: 'Кадр джерела' },
  'До конца проекта': { en: 'To project end', uk: 'До кінця проєкту' },
  'Сбросить скорость': { en: 'Reset speed', uk: 'Скинути швидкість' },
  'Скорость и реверс доступны для групп и клипов. Объедините слои в группу на таймлайне.': {
    ru: 'Скорость и реверс есть у групп и клипов. Выберите слои на таймлайне — на телефоне долгим нажатием, на компьютере с Shift — и нажмите «Сгруппировать слои».',
    en: 'Groups and clips can change speed and play in reverse. Choose layers on the timeline, with a long press on a phone and with Shift on a computer, and press “Group layers”.',
    uk: 'Швидкість і реверс мають групи та кліпи. Виберіть шари на таймлайні — на телефоні довгим натисканням, на комп’ютері з Shift — і натисніть «Згрупувати шари».',
  },

  'Изображение повреждено или не поддерживается.': {
    en: 'The image is damaged or not supported.',
    uk: 'Зображення пошкоджене або не підтримується.',
  },
  'Обработка изображений недоступна.': { en: 'Images can’t be processed here.', uk: 'Обробка зображень недоступна.' },
  'Не удалось подготовить изображение.': {
    ru: 'Не удалось подготовить изображение. Попробуйте ещё раз или сохраните его как PNG.',
    en: 'The image couldn’t be prepared. Try again, or save it as a PNG.',
    uk: 'Не вдалося підготувати зображення. Спробуйте ще раз або збережіть його як PNG.',
  },
  'Не удалось уменьшить изображение до 2 МБ.': {
    en: 'Couldn’t reduce the image to 2 MB.',
    uk: 'Не вдалося зменшити зображення до 2 МБ.',
  },
} satisfies AreaTexts;
