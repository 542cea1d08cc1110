import type { Page } from 'playwright';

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
  { name: 'home/refused file', steps: [brokenFile('star.vux.json')] },

  { name: 'dialogs/menu', steps: ['Главная'] },
  { name: 'dialogs/new project', steps: ['Новый проект'] },
  { name: 'dialogs/delete', steps: [`Действия: ${star}`, 'Удалить'] },
  { name: 'dialogs/publish', steps: [`Действия: ${star}`, 'Опубликовать шаблон'] },
  { name: 'dialogs/after effects, failed', steps: [brokenFile('film.aep')] },
  { name: 'dialogs/help', steps: [...settings, 'Вопросы и ответы'] },

  { name: 'welcome/first visit', visitor: 'guest', steps: [welcomeAgain] },
  { name: 'welcome/offline', visitor: 'guest', fails: '**/api/*', steps: [welcomeAgain] },

  { name: 'community/works', steps: community },
  { name: 'community/empty', visitor: 'new', steps: community },
  { name: 'community/nothing found', steps: [...community, type('Поиск в комьюнити', 'ёж')] },
  { name: 'community/loading', waits: '**/api/community*', steps: community },
  { name: 'community/failed', fails: '**/api/community*', steps: community },
  { name: 'community/work', steps: [...community, 'Заказ принят'] },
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
  { name: 'editor/effects', steps: [...editor, 'Эффекты'] },
  { name: 'editor/export', steps: [...editor, 'Экспорт'] },
];

function type(field: string, text: string) {
  return (page: Page) => page.getByLabel(field, { exact: true }).first().fill(text);
}

function keys(shortcut: string) {
  return (page: Page) => page.keyboard.press(shortcut);
}

/** Opens a file whose ending promises more than it holds. */
function brokenFile(name: string) {
  return async (page: Page) => {
    const chooser = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: 'Импорт SVG или проекта' }).first().click();
    await (await chooser).setFiles({ name, mimeType: '', buffer: Buffer.from('?') });
  };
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
