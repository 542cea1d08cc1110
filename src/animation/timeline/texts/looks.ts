import type { AreaTexts } from '#platform';

/** Looks and quick transitions. */
export default {
  'Применить стиль «{name}»': { en: 'Apply look “{name}”', uk: 'Застосувати стиль «{name}»' },
  'Неоновый пульс': { en: 'Neon pulse', uk: 'Неоновий пульс' },
  'Жидкое золото': { en: 'Liquid gold', uk: 'Рідке золото' },
  'Северное сияние': { en: 'Northern lights', uk: 'Північне сяйво' },
  'Сбой сигнала': { en: 'Signal glitch', uk: 'Збій сигналу' },
  'Ледяное утро': { en: 'Icy morning', uk: 'Крижаний ранок' },
  'Горячий свет': { en: 'Hot light', uk: 'Гаряче світло' },
  'Призма RGB': { en: 'RGB prism', uk: 'Призма RGB' },
  Голограмма: { en: 'Hologram', uk: 'Голограма' },
  'Парящий стикер': { en: 'Floating sticker', uk: 'Стикер у польоті' },
  'Цветная печать': { en: 'Color print', uk: 'Кольоровий друк' },
  'Серебряный блеск': { en: 'Silver shine', uk: 'Срібний блиск' },
  'Рябь на воде': { en: 'Ripples on water', uk: 'Брижі на воді' },
  'Старая плёнка': { en: 'Old film', uk: 'Стара плівка' },
  Рассвет: { en: 'Sunrise', uk: 'Світанок' },
  'В фокусе': { en: 'In focus', uk: 'У фокусі' },
  Шлейф: { en: 'Trail', uk: 'Шлейф' },
  'Предпросмотр стиля «{name}»': { en: 'Preview look “{name}”', uk: 'Перегляд стилю «{name}»' },
  'Стиль добавляет эффекты с ключами на всю длину слоя.': {
    en: 'A look adds effects with keyframes over the whole length of the layer.',
    uk: 'Стиль додає ефекти з ключами на всю довжину шару.',
  },
  'Освободите место для эффектов или ключей, чтобы добавить недоступные стили.': {
    en: 'Some looks don’t fit. Delete effects or keyframes to add them.',
    uk: 'Звільніть місце для ефектів або ключів, щоб додати недоступні стилі.',
  },
  'Продлите слой хотя бы до одного кадра.': {
    en: 'Make the layer at least one frame long.',
    uk: 'Подовжте шар хоча б до одного кадру.',
  },

  'Быстрые переходы': { en: 'Quick transitions', uk: 'Швидкі переходи' },
  'Появление из размытия': { en: 'Blur in', uk: 'Поява з розмиття' },
  'Плавное проявление готового элемента с размытия.': {
    en: 'The element appears smoothly out of a blur.',
    uk: 'Елемент плавно проявляється з розмиття.',
  },
  'Уход в размытие': { en: 'Blur out', uk: 'Зникнення в розмитті' },
  'Элемент размывается и растворяется.': {
    en: 'The element blurs and dissolves.',
    uk: 'Елемент розмивається й розчиняється.',
  },
  'Пролёт сквозь элемент': { en: 'Zoom through', uk: 'Проліт крізь елемент' },
  'Приближение с ускорением, размытием и исчезновением.': {
    en: 'Speeds toward you, blurs and disappears.',
    uk: 'Наближення з прискоренням, розмиттям і зникненням.',
  },
  'Капсула → карточка': { en: 'Capsule → card', uk: 'Капсула → картка' },
  'Раскрытие готовой карточки из компактной капсулы.': {
    en: 'The card opens out of a small capsule.',
    uk: 'Картка розкривається з компактної капсули.',
  },
  'Карточка → капсула': { en: 'Card → capsule', uk: 'Картка → капсула' },
  'Сжатие карточки в компактную капсулу.': {
    en: 'The card closes into a small capsule.',
    uk: 'Картка стискається в компактну капсулу.',
  },
  'Проходящий блик': { en: 'Passing light', uk: 'Рухомий відблиск' },
  'Мягкий блик проходит по видимым частям элемента.': {
    en: 'A soft light passes over what shows of the element.',
    uk: 'М’який відблиск проходить видимими частинами елемента.',
  },
  'Плавный подъём': { en: 'Smooth rise', uk: 'Плавний підйом' },
  'Элемент появляется снизу с мягким замедлением.': {
    en: 'The element comes from below and slows down softly.',
    uk: 'Елемент з’являється знизу й м’яко сповільнюється.',
  },
  'Длительность перехода': { en: 'Transition duration', uk: 'Тривалість переходу' },
  'Задержка, с': { en: 'Delay, s', uk: 'Затримка, с' },
  'Задержка между слоями': { en: 'Delay between layers', uk: 'Затримка між шарами' },
  'Сила перехода': { en: 'Transition strength', uk: 'Сила переходу' },
  'Начало: {v0} с · порядок слоёв снизу вверх': {
    en: 'Start: {v0} s · layers from the bottom up',
    uk: 'Початок: {v0} с · шари знизу вгору',
  },
  'Создать ключи перехода': { en: 'Create transition keyframes', uk: 'Створити ключі переходу' },
  'Ключи внутри интервала будут заменены. Остальные дорожки сохранятся.': {
    en: 'Keyframes within this time are replaced. Other tracks stay.',
    uk: 'Ключі в цьому проміжку буде замінено. Інші доріжки збережуться.',
  },
  'Переход не помещается. Уменьшите длительность или сдвиньте курсор.': {
    en: 'The transition doesn’t fit. Make it shorter or move the playhead.',
    uk: 'Перехід не вміщується. Зменште тривалість або пересуньте курсор.',
  },

  'Неизвестный переход.': { en: 'Unknown transition.', uk: 'Невідомий перехід.' },
  'Некорректные параметры перехода.': {
    en: 'The transition’s settings aren’t valid.',
    uk: 'Неправильні параметри переходу.',
  },
  'Выберите хотя бы один незаблокированный слой.': {
    en: 'Select at least one unlocked layer.',
    uk: 'Виберіть хоча б один незаблокований шар.',
  },
  'Для перехода капсулы выберите прямоугольник, изображение или композицию.': {
    en: 'For a capsule transition, choose a rectangle, an image or a composition.',
    uk: 'Для переходу капсули виберіть прямокутник, зображення або композицію.',
  },
  'Переход выходит за границы слоя. Уменьшите длительность или задержку.': {
    en: 'The transition goes past the layer’s ends. Make it or the delay shorter.',
    uk: 'Перехід виходить за межі шару. Зменште тривалість або затримку.',
  },
} satisfies AreaTexts;
