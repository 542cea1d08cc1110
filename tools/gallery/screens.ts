import type { Page } from 'playwright';
import { afterEffectsFile } from './afterEffectsFile';
import { designFile } from './designFile';

/** One picture of the gallery, and the way to it. */
export interface Screen {
  /** Its sheet and its own name there. */
  name: `${string}/${string}`;
  /** Anna has eight projects and publications among others'; whoever is new finds an empty studio, and a guest hasn't signed in. */
  visitor?: 'new' | 'guest';
  /** Requests that are never answered, or refused. */
  waits?: string;
  fails?: string;
  /** A page of the server's own, which speaks the language of its address. */
  path?: string;
  /** Buttons by their Russian names, or what else has to be done. */
  steps?: (string | ((page: Page) => Promise<unknown>))[];
}

const [community, feed, settings] = [['Комьюнити'], ['Комьюнити', 'Лента шаблонов'], ['Настройки']];
const star = 'Прыгающая звезда';
const editor = [`Открыть проект ${star}`, (page: Page) => page.getByLabel('Холст анимации').waitFor()];
const layer = [...editor, 'Открыть слой Звезда'];
const shape = [...editor, 'Открыть слой Тень'];
const property = [...layer, openProperty];
const assistant = [...editor, 'AI · текущий проект'];
const [plugins, addons] = [
  [...community, 'Плагины'],
  [...community, 'Дополнения'],
];
const sharing = (page: Page) => page.getByRole('button', { name: 'Поделиться проектом' }).waitFor();
const shared = [...editor, 'Меню проекта', 'Сделать совместным', sharing, 'Поделиться проектом'];

const design = [
  file('Магазин.fig', await designFile()),
  (page: Page) => page.getByLabel('Инструменты дизайна').waitFor(),
];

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
    fails: '**/api/projects/*',
    steps: [...editor, 'Открыть слой Звезда', 'Дублировать слой', 'Назад к проектам', changeInCloud],
  },
  { name: 'home/refused file', steps: [file('star.vux.json')] },

  { name: 'dialogs/menu', steps: ['Главная'] },
  { name: 'dialogs/new project', steps: ['Новый проект'] },
  { name: 'dialogs/delete', steps: [`Действия: ${star}`, 'Удалить'] },
  { name: 'dialogs/publish', steps: [`Действия: ${star}`, 'Опубликовать шаблон'] },
  { name: 'dialogs/after effects', steps: [file('film.aep', afterEffectsFile())] },
  { name: 'dialogs/after effects, blended', steps: [file('film.aep', afterEffectsFile(12))] },
  { name: 'dialogs/after effects, failed', steps: [file('film.aep')] },
  { name: 'dialogs/help', steps: [...settings, 'Вопросы и ответы'] },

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
  { name: 'editor/empty', visitor: 'new', steps: ['Новый проект', 'Создать проект'] },
  { name: 'editor/menu', steps: [...editor, 'Меню проекта'] },
  { name: 'editor/commands', steps: [...editor, keys('Control+K')] },
  { name: 'editor/shortcuts', steps: [...editor, keys('?')] },
  { name: 'editor/compositions', steps: [...editor, 'Меню проекта', 'Композиции'] },
  { name: 'editor/composition', steps: [...editor, 'Меню проекта', 'Свойства композиции'] },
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
  { name: 'editor/layers', steps: [...editor, 'Меню проекта', 'Управление слоями'] },

  { name: 'design/library', visitor: 'guest', steps: [file('Магазин.fig', await designFile()), 'Назад к дизайнам'] },
  { name: 'design/empty', visitor: 'new', steps: ['Дизайн'] },
  { name: 'design/editor', visitor: 'guest', steps: design },
  { name: 'design/layers', visitor: 'guest', steps: [...design, panelOfPhone('Слои'), 'Набор'] },
  { name: 'design/page settings', visitor: 'guest', steps: [...design, panelOfPhone('Слои'), 'Настройки страницы'] },
  { name: 'design/components', visitor: 'guest', steps: [...design, panelOfPhone('Слои'), 'Компоненты'] },
  {
    name: 'design/properties',
    visitor: 'guest',
    steps: [...design, panelOfPhone('Слои'), 'Карточка 1', panelOfPhone('Свойства')],
  },
  {
    name: 'design/rename',
    visitor: 'guest',
    steps: [...design, (page) => page.keyboard.press('Control+A'), (page) => page.keyboard.press('F2'), 'Номер ↑'],
  },
  {
    name: 'design/variables',
    visitor: 'guest',
    steps: [...design, panelOfPhone('Свойства'), 'Переменные', 'Добавить коллекцию'],
  },

  { name: 'shared/editor', steps: [...editor, 'Меню проекта', 'Сделать совместным', sharing] },
  { name: 'shared/people', steps: [...shared, 'Создать ссылку'] },
  { name: 'shared/comments', steps: [...shared, 'Комментарии'] },
  { name: 'shared/history', steps: [...shared, 'История'] },
  { name: 'shared/variants', steps: [...shared, 'Варианты'] },
  { name: 'shared/list', steps: ['Совместные проекты'] },
  { name: 'shared/list, guest', visitor: 'guest', steps: ['Совместные проекты'] },

  { name: 'layer/tools', steps: layer },
  { name: 'layer/menu', steps: [...layer, 'Действия слоя'] },
  { name: 'layer/properties', steps: [...shape, 'Действия слоя', 'Свойства'] },
  { name: 'layer/appearance', steps: [...shape, 'Действия слоя', 'Свойства', 'Оформление'] },
  {
    name: 'layer/gradient',
    waits: '**/api/projects/*',
    steps: [...shape, 'Действия слоя', 'Свойства', 'Оформление', choose('Сплошной цвет', 'Линейный градиент')],
  },
  { name: 'layer/timing', steps: [...layer, 'Время слоя: Скорость и обрезка'] },
  { name: 'layer/several', steps: [...layer, keys('Control+a')] },
  { name: 'layer/chosen keys', steps: [...layer, keyMode('After Effects'), open(/^Звезда, Позиция Y, ключ 0.25/)] },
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
    waits: '**/api/projects/*', // it stays on this page
    steps: [...layer, 'Эффекты', 'Добавить эффект: Свечение'],
  },
];

function type(field: string, text: string) {
  return (page: Page) => page.getByLabel(field, { exact: true }).first().fill(text);
}

function open(name: RegExp) {
  return (page: Page) => page.getByRole('button', { name }).or(page.getByRole('tab', { name })).first().click();
}

function choose(before: string, name: string) {
  return (page: Page) => page.locator('select', { hasText: before }).first().selectOption(name);
}

function keys(shortcut: string) {
  return (page: Page) => page.keyboard.press(shortcut);
}

/** Opens a file; without content its ending promises more than it holds. */
function file(name: string, buffer = Buffer.from('?')) {
  return async (page: Page) => {
    const chooser = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: 'Импорт SVG или проекта' }).first().click();
    await (await chooser).setFiles({ name, mimeType: '', buffer });
    await page.mouse.move(0, 0);
  };
}

/** Asks the assistant, in place of whom the gallery answers. */
async function proposal(page: Page): Promise<void> {
  await page.route('**/api/ai/project/plan', (route) => {
    const { context } = route.request().postDataJSON();
    const { requestId, projectId, compositionId, projectFingerprint, document } = context;
    const { id: layerId } = document.layers.find(({ name }: { name: string }) => name === 'Звезда');
    const keys = [0, 1].map((time) => ({ time, value: time * 100 }));
    const operations = [
      { op: 'setKeyframes', layerId, property: 'opacity', keys },
      { op: 'addEffect', layerId, ref: 'shine', type: 'glow' },
    ];
    const request = { requestId, projectId, compositionId, projectFingerprint };
    return route.fulfill({
      json: { plan: { ...request, version: 1, summary: 'Звезда появится и засветится.', operations } },
    });
  });
  await page.locator('input[list]').fill('a-model');
  await page.locator('input[type=password]').fill('a-key');
  await page.locator('textarea').fill('Пусть звезда появится');
  await page.locator('textarea').press('Control+Enter');
  await page.getByRole('dialog').locator('ol').waitFor();
}

/** Beside the canvas, a large window shows both panels. */
function panelOfPhone(name: string) {
  return async (page: Page) => {
    const panels = page.getByRole('navigation', { name: 'Панели дизайна' });
    if (await panels.isVisible()) await panels.getByRole('button', { name }).click();
  };
}

async function brokenClip(page: Page): Promise<void> {
  const file = { name: 'film.mp4', mimeType: 'video/mp4', buffer: Buffer.from('?') };
  await page.getByRole('dialog').locator('input[type=file]').first().setInputFiles(file);
}

/** By a tap, or by a double click. */
async function openProperty(page: Page): Promise<void> {
  await page.getByRole('button', { name: /^Позиция Y/ }).dblclick();
  await page.mouse.move(0, 0);
}

/** Desktops begin without the dock for keys, phones with it. */
function keyMode(program: 'After Effects' | 'Alight Motion') {
  return async (page: Page) => {
    const button = page.getByRole('button', { name: /Режим ключей/ });
    const isChosen = (await button.getAttribute('aria-label'))?.endsWith(program);
    if (!isChosen) await button.click();
    await page.mouse.move(0, 0);
  };
}

/** As if another device had sent a newer version of the star. */
async function changeInCloud(page: Page): Promise<void> {
  await page.route('**/api/projects/list?*', async (route) => {
    // The server would leave out what this device has.
    const { projects } = await (await route.fetch({ postData: { versions: {} } })).json();
    const item = projects.find(({ project }: { project: { title: string } }) => project.title === star);
    item.version++;
    item.project.updatedAt = new Date().toISOString();
    await route.fulfill({ json: { projects } });
  });
  await page.reload();
  await page.getByText('Есть разные версии').first().waitFor();
}

async function wrongPassword(page: Page): Promise<void> {
  await page.locator('[name=email]').fill('anna@studio.test');
  await page.locator('[name=password]').fill('horse');
  await page.locator('form button').first().click();
}

/** The studio as it greets a new visitor. */
async function welcomeAgain(page: Page): Promise<void> {
  await page.evaluate(() => localStorage.removeItem('vux-welcome:v1'));
  await page.reload();
  await page.getByRole('button', { name: 'Начать без входа' }).waitFor();
}
