/*
 * Lists the screens of the gallery as data: a name, who visits, which requests hang or fail, and
 * the steps that lead there. The constants above the list are shared beginnings, spread into
 * longer lists, so a change to one of them reaches every screen built on it. `openScreen` runs the
 * steps in order, and in the studio it does so before the look changes to another language, which
 * is why they can rely on Russian names. A step that finds nothing runs into a timeout, and that
 * screen is reported and left without pictures at that size.
 */
import type { Page } from 'playwright';
import { afterEffectsFile } from './afterEffectsFile';
import { designScreens } from './designScreens';
import { figmaFile } from './figmaFile';
import type { Screen } from './Screen';
import {
  brokenClip,
  changeInCloud,
  choose,
  deleteProject,
  dragFile,
  enter,
  file,
  followInvitation,
  importKit,
  importPlugin,
  inOtherWindow,
  keyMode,
  keys,
  open,
  openMenuOn,
  openProperty,
  proposal,
  refuseEdits,
  says,
  scrollTo,
  star,
  type,
  welcomeAgain,
  wrongPassword,
} from './steps';

/**
 * All three start from the home page, where `openScreen` leaves the studio after its reload. The
 * strings must equal the accessible names in the interface exactly, since `press` looks them up
 * with `exact: true`; a renamed button has to be renamed here as well.
 */
const [community, feed, settings] = [['Комьюнити'], ['Комьюнити', 'Лента шаблонов'], ['Настройки']];
/**
 * Opens the project that `star` names, from the list on the home page. It needs a visitor who owns
 * that project, so the screens built on it leave `visitor` out and run as anna, for whom
 * `fillStudio` stores the samples. Waiting for the canvas keeps the next step, or the picture if
 * there is none, from coming before the editor has opened.
 */
const editor = [`Открыть проект ${star}`, (page: Page) => page.getByLabel('Холст анимации').waitFor()];
/**
 * Goes on from `editor` with the layer 'Звезда' open, which later steps such as 'Действия слоя'
 * and 'Эффекты' then act on.
 */
const layer = [...editor, 'Открыть слой Звезда'];
/**
 * The same way in as `layer`, but to the layer 'Тень'. The screens of properties, appearance and
 * gradient start here and go on through 'Действия слоя' and 'Свойства'.
 */
const shape = [...editor, 'Открыть слой Тень'];
/**
 * Needs the open layer, so `openProperty` comes last. The list is a screen by itself, 'layer/value
 * pad', and the screens of the key, the curve and the graph each press on from there.
 */
const property = [...layer, openProperty];
/**
 * Stops with the assistant open, which is the screen 'editor/assistant'; the step `proposal` then
 * continues from that state.
 */
const assistant = [...editor, 'AI · текущий проект'];
/**
 * Both end inside the community, away from the list of projects. A screen that installs something
 * and then opens the editor therefore presses 'Главная' in between, because the first step of
 * `editor` looks for a project on the home page.
 */
const [plugins, addons] = [
  [...community, 'Плагины'],
  [...community, 'Дополнения'],
];
/**
 * Takes the button for sharing as the sign that the project has become a shared one. The screen
 * 'shared/editor' ends with this step, so without it the picture could be taken while the change
 * is still under way.
 */
const sharing = (page: Page) => page.getByRole('button', { name: 'Поделиться проектом' }).waitFor();
/**
 * The layer is opened before the project is shared, and no later step here leaves it. That is what
 * 'shared/conflict' relies on when it goes straight on to 'Дублировать слой'.
 */
const sharedLayer = [...layer, 'Меню проекта', 'Сделать совместным', sharing];
/**
 * Opens no layer, and presses the very button that `sharing` has waited for. History, comments,
 * variants and the link for inviting are all reached from what this opens.
 */
const shared = [...editor, 'Меню проекта', 'Сделать совместным', sharing, 'Поделиться проектом'];
/**
 * Ends by saving, so that the preview and the question about deleting have a version to work on.
 * The steps run afresh for each screen and size, not for each look: three screens in two sizes go
 * through them six times.
 */
const checkpoint = [...shared, 'История', type('Название контрольной версии', 'Один круг'), 'Сохранить версию'];
/**
 * Starts from `sharedLayer` instead of `shared`, so the layer 'Звезда' has been opened before the
 * variant is made. The button for sharing is pressed here because `sharedLayer` only waits for it.
 */
const variant = [
  ...sharedLayer,
  'Поделиться проектом',
  'Варианты',
  type('Название варианта', 'Запасной'),
  'Сохранить вариант',
];
/**
 * The first press opens the dialog, which is a screen of its own, and the second creates the
 * project. It needs no samples, so it suits guests and new visitors. To make a second project, the
 * steps must first return with 'Назад к проектам', as 'home/guest works to choose from' does.
 */
const newProject = ['Новый проект', 'Создать проект'];
/**
 * Importing leaves something open over the list: three of the four screens built on this press
 * 'Закрыть' first, while the one with the components goes on inside it.
 */
const kit = [...community, 'UI Kits', importKit];

export const screens: readonly Screen[] = [
  { name: 'home/full' },
  { name: 'home/empty', visitor: 'new' },
  { name: 'home/project menu', steps: [`Действия: ${star}`] },
  { name: 'home/saved', steps: ['Сохранённые'] },
  { name: 'home/saved, empty', visitor: 'new', steps: ['Сохранённые'] },
  { name: 'home/saved, guest', visitor: 'guest', steps: ['Сохранённые'] },
  { name: 'home/saved, loading', waits: '**/api/saved*', steps: ['Сохранённые'] },
  { name: 'home/saved, failed', fails: '**/api/saved*', steps: ['Сохранённые'] },
  { name: 'home/published', steps: ['Ваши публикации'] },
  { name: 'home/published, empty', visitor: 'new', steps: ['Ваши публикации'] },
  {
    name: 'home/versions differ',
    fails: 'PUT **/api/projects/*',
    steps: [...editor, 'Открыть слой Звезда', 'Дублировать слой', 'Назад к проектам', changeInCloud],
  },
  { name: 'home/refused file', steps: [file('star.vux.json')] },
  { name: 'home/dragged file', steps: [dragFile('body')] },
  { name: 'home/loading', waits: '**/api/projects/list*' },
  { name: 'home/cloud away', fails: '**/api/projects**' },
  {
    name: 'home/guest projects',
    visitor: 'guest',
    steps: [...newProject, 'Назад к проектам', enter('anna'), scrollTo('Перенести в аккаунт')],
  },
  { name: 'home/guest projects only', visitor: 'guest', steps: [...newProject, 'Назад к проектам', enter('vera')] },
  {
    name: 'home/guest works to choose from',
    visitor: 'guest',
    steps: [
      ...newProject,
      'Назад к проектам',
      ...newProject,
      'Назад к проектам',
      enter('anna'),
      scrollTo('Перенести в аккаунт'),
      'Перенести в аккаунт',
    ],
  },

  { name: 'dialogs/menu', steps: ['Главная'] },
  { name: 'dialogs/new project', steps: ['Новый проект'] },
  { name: 'dialogs/delete', steps: [`Действия: ${star}`, 'Удалить'] },
  { name: 'dialogs/publish', steps: [`Действия: ${star}`, 'Опубликовать шаблон'] },
  { name: 'dialogs/after effects', steps: [file('film.aep', afterEffectsFile())] },
  { name: 'dialogs/after effects, blended', steps: [file('film.aep', afterEffectsFile(12))] },
  { name: 'dialogs/after effects, failed', steps: [file('film.aep')] },
  { name: 'dialogs/help', steps: [...settings, 'Вопросы и ответы'] },
  { name: 'dialogs/from Figma', steps: [file('Открытка.vuxfigma.json', figmaFile)] },
  { name: 'dialogs/publish plugin', steps: [...plugins, importPlugin, 'Опубликовать плагин'] },

  { name: 'welcome/first visit', visitor: 'guest', steps: [welcomeAgain] },
  { name: 'welcome/offline', visitor: 'guest', fails: '**/api/*', steps: [welcomeAgain] },

  { name: 'community/works', steps: community },
  { name: 'community/empty', visitor: 'new', steps: community },
  { name: 'community/nothing found', steps: [...community, type('Поиск в комьюнити', 'ёж')] },
  { name: 'community/loading', waits: '**/api/community*', steps: community },
  { name: 'community/failed', fails: '**/api/community*', steps: community },
  { name: 'community/work', steps: [...community, 'Заказ принят'] },
  { name: 'community/plugins', steps: plugins },
  { name: 'community/figma guide', steps: [...addons, 'Как подключить Figma'] },
  { name: 'community/plugins, failed', fails: '**/api/packages*', steps: plugins },
  { name: 'community/plugin', steps: [...plugins, 'Grid'] },
  { name: 'community/add-ons', steps: addons },
  { name: 'community/add-on', steps: [...addons, 'О дополнении Sticker Shapes'] },
  { name: 'community/author', steps: [...community, 'Заказ принят', 'Профиль автора: Борис Ветров'] },
  { name: 'community/report', steps: [...community, 'Заказ принят', 'Жалоба и блокировка'] },
  { name: 'community/age', steps: [...plugins, says('Wobble'), open(/^Установить$/)] },
  { name: 'community/ui kits', steps: [...community, 'UI Kits'] },
  { name: 'community/ui kit, own', steps: [...kit, 'Закрыть'] },
  { name: 'community/ui kit, components', steps: [...kit, 'Компонент: Главная'] },
  { name: 'community/ui kit, publish', steps: [...kit, 'Закрыть', 'Опубликовать UI Kit: Кнопки'] },
  { name: 'community/ui kit, delete', steps: [...kit, 'Закрыть', 'Удалить локальный UI Kit: Кнопки'] },

  { name: 'feed/full', steps: feed },
  { name: 'feed/empty', visitor: 'new', steps: feed },
  { name: 'feed/loading', waits: '**/api/feed*', steps: feed },
  { name: 'feed/failed', fails: '**/api/feed*', steps: feed },
  { name: 'feed/details', steps: [...feed, 'Заказ принят'] },
  { name: 'feed/new template', steps: [...feed, 'Создать шаблон'] },

  { name: 'settings/own account', steps: settings },
  { name: 'settings/guest', visitor: 'guest', steps: settings },
  { name: 'settings/notifications', steps: [...settings, 'Уведомления и звуки'] },
  { name: 'settings/privacy', steps: [...settings, 'Приватность и безопасность'] },
  { name: 'settings/storage', steps: [...settings, 'Данные и хранилище'] },
  { name: 'settings/appearance', steps: [...settings, 'Оформление'] },
  { name: 'settings/language', steps: [...settings, 'Язык Русский'] },
  { name: 'settings/features', steps: [...settings, 'Возможности Frestovane'] },
  { name: 'settings/delete account', steps: [...settings, 'Приватность и безопасность', 'Удалить аккаунт'] },
  { name: 'settings/profile', steps: [...settings, 'Изменить профиль'] },
  { name: 'settings/profile, failed', fails: '**/api/profile', steps: [...settings, 'Изменить профиль'] },
  { name: 'settings/statistics', steps: [...settings, 'Статистика публикаций'] },
  { name: 'settings/statistics, empty', visitor: 'new', steps: [...settings, 'Статистика публикаций'] },
  { name: 'settings/statistics, loading', waits: '**/analytics', steps: [...settings, 'Статистика публикаций'] },
  { name: 'settings/statistics, failed', fails: '**/analytics', steps: [...settings, 'Статистика публикаций'] },

  { name: 'server/sign in', path: '/auth/email?mode=sign-in' },
  { name: 'server/sign up', path: '/auth/email?mode=sign-up' },
  { name: 'server/wrong password', path: '/auth/email?mode=sign-in', steps: [wrongPassword] },
  { name: 'server/privacy', path: '/privacy' },

  { name: 'editor/project', steps: editor },
  { name: 'editor/empty', visitor: 'new', steps: newProject },
  {
    name: 'editor/deleted elsewhere',
    visitor: 'guest',
    steps: [...newProject, inOtherWindow(deleteProject), 'Фигуры', 'Звезда', says(/^Проект удалён/)],
  },
  { name: 'editor/view', steps: [...editor, 'Вид'] },
  { name: 'editor/menu', steps: [...editor, 'Меню проекта'] },
  { name: 'editor/commands', steps: [...editor, keys('Control+K')] },
  { name: 'editor/shortcuts', steps: [...editor, keys('?')] },
  { name: 'editor/compositions', steps: [...editor, 'Меню проекта', 'Композиции'] },
  { name: 'editor/composition', steps: [...editor, 'Меню проекта', 'Свойства композиции'] },
  { name: 'editor/insert composition', steps: [...editor, 'Добавить', 'Композиция'] },
  { name: 'editor/workspace', steps: [...editor, 'Меню проекта', 'Рабочее пространство'] },
  { name: 'editor/shapes', steps: [...editor, 'Фигуры'] },
  { name: 'editor/add', steps: [...editor, 'Добавить'] },
  {
    name: 'editor/add-ons',
    steps: [...addons, 'Установить Sticker Shapes', 'Главная', ...editor, 'Добавить', open(/^Дополнения/)],
  },
  { name: 'editor/add-ons, empty', steps: [...editor, 'Добавить', open(/^Дополнения/)] },
  { name: 'editor/ui kits', steps: [...editor, 'Добавить', open(/^UI Kits/)] },
  {
    name: 'editor/plugins',
    steps: [...plugins, 'Установить', 'Главная', ...editor, 'Меню проекта', 'Плагины редактора'],
  },
  { name: 'editor/plugins, empty', steps: [...editor, 'Меню проекта', 'Плагины редактора'] },
  { name: 'editor/effects', steps: [...editor, 'Эффекты'] },
  { name: 'editor/export', steps: [...editor, 'Экспорт'] },
  { name: 'editor/assistant', steps: assistant },
  { name: 'editor/assistant, proposal', steps: [...assistant, proposal] },
  { name: 'editor/clip', steps: [...editor, 'Добавить', open(/^Импорт клипа/)] },
  { name: 'editor/clip, failed', steps: [...editor, 'Добавить', open(/^Импорт клипа/), brokenClip] },
  { name: 'editor/pen', steps: [...editor, 'Перо'] },
  {
    name: 'editor/points',
    steps: [...layer, 'Действия слоя', 'Открыть композицию', 'Действия слоя', 'Редактировать точки'],
  },
  { name: 'editor/layers', steps: [...editor, 'Меню проекта', 'Управление слоями'] },

  ...designScreens,

  { name: 'shared/editor', steps: [...editor, 'Меню проекта', 'Сделать совместным', sharing] },
  { name: 'shared/people', steps: [...shared, 'Создать ссылку'] },
  { name: 'shared/comments', steps: [...shared, 'Комментарии'] },
  {
    name: 'shared/comment',
    steps: [...shared, 'Комментарии', type('Комментарий к текущему моменту', 'Звезду больше'), 'Добавить комментарий'],
  },
  { name: 'shared/history', steps: [...shared, 'История'] },
  { name: 'shared/checkpoint', steps: checkpoint },
  { name: 'shared/preview', steps: [...checkpoint, 'Предпросмотр'] },
  { name: 'shared/question', steps: [...checkpoint, 'Удалить контрольную версию'] },
  { name: 'shared/variants', steps: [...shared, 'Варианты'] },
  { name: 'shared/variant', steps: variant },
  { name: 'shared/edited variant', steps: [...variant, 'Редактировать вариант'] },
  { name: 'shared/conflict', steps: [refuseEdits, ...sharedLayer, 'Дублировать слой'] },
  { name: 'shared/invitation', steps: [...shared, 'Создать ссылку', followInvitation] },
  { name: 'shared/list', steps: ['Совместные проекты'] },
  { name: 'shared/list, guest', visitor: 'guest', steps: ['Совместные проекты'] },

  { name: 'layer/tools', steps: layer },
  { name: 'layer/menu', steps: [...layer, 'Действия слоя'] },
  { name: 'layer/properties', steps: [...shape, 'Действия слоя', 'Свойства'] },
  { name: 'layer/appearance', steps: [...shape, 'Действия слоя', 'Свойства', 'Оформление'] },
  {
    name: 'layer/gradient',
    waits: 'PUT **/api/projects/*',
    steps: [...shape, 'Действия слоя', 'Свойства', 'Оформление', choose('Сплошной цвет', 'Линейный градиент')],
  },
  { name: 'layer/timing', steps: [...layer, 'Время слоя: Скорость и обрезка'] },
  { name: 'layer/several', steps: [...layer, keys('Control+a')] },
  { name: 'layer/chosen keys', steps: [...layer, keyMode('After Effects'), open(/^Звезда, Позиция Y, ключ 0.25/)] },
  { name: 'layer/key menu', steps: [...layer, keyMode('After Effects'), openMenuOn(/^Звезда, Позиция Y, ключ 0.25/)] },
  { name: 'layer/key dock', steps: [...layer, keyMode('Alight Motion')] },
  { name: 'layer/key dock, curves', steps: [...layer, keyMode('Alight Motion'), 'Кривая'] },
  { name: 'layer/value pad', steps: property },
  { name: 'layer/key', steps: [...property, 'Управление ключом'] },
  { name: 'layer/curve', steps: [...property, 'Редактировать кривую'] },
  { name: 'layer/graph', steps: [...property, 'Редактировать кривую', 'Ключи: Значения ключей'] },
  { name: 'layer/effects', steps: [...layer, 'Эффекты'] },
  { name: 'layer/motions', steps: [...layer, 'Эффекты', open(/^Движение/)] },
  {
    name: 'layer/effect',
    waits: 'PUT **/api/projects/*', // it stays on this page
    steps: [...layer, 'Эффекты', 'Добавить эффект: Свечение'],
  },
  {
    name: 'layer/effect stack',
    waits: 'PUT **/api/projects/*',
    steps: [...layer, 'Эффекты', 'Добавить эффект: Свечение', 'Эффекты', open(/^На слое/)],
  },
];
