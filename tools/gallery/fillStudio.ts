/*
 * Fills a running studio through its HTTP API, so that the gallery has projects, published works
 * and packages to show. One page serves the users in turn: signing in yields a function that sends
 * requests in that user's name, and the loop uses it to store every sample project, publish some
 * of them, add packages and save works.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from 'playwright';
import type { Studio } from '../../tests/openStudio';
import { sampleProjects } from '../../tests/sampleProjects';

/** Gives Anna the sample projects, and the community what she and Boris have published. */
export async function fillStudio(studio: Studio): Promise<void> {
  const projects = sampleProjects();
  const page = await studio.openPage();
  for (const { name, profile, published, packages, saves } of users) {
    const ask = await signIn(page, name);
    await ask('PUT /api/profile', profile);
    await ask('POST /api/community/terms', { version: '2026-10-12' });
    for (const project of projects) {
      await ask(`PUT /api/projects/${project.id}`, { project });
      const description = published[project.title];
      // An empty description still publishes, as with 'Люблю' for boris. Only a title that
      // `published` lacks stops here, after its project has been stored.
      if (description === undefined) continue;
      await ask('POST /api/community', { projectId: project.id, title: project.title, description });
    }
    for (const file of packages) {
      const content = JSON.parse(await readFile(`public/downloads/${file}`, 'utf8'));
      await ask('POST /api/packages', { kind: content.format ? 'extension' : 'addon', package: content });
    }
    const { works } = await ask('GET /api/community');
    for (const { id, title } of works) if (saves.includes(title)) await ask(`POST /api/community/${id}/save`, {});
  }
  await page.context().close();
}

/**
 * The order counts: anna saves 'К звёздам' and 'Люблю', which boris has to publish first. A title
 * in `saves` that the community's list lacks is passed over without an error.
 */
const users: User[] = [
  {
    name: 'boris',
    profile: { displayName: 'Борис Ветров', bio: 'Рисую космос по вечерам.', telegramChannel: 'boris_motion' },
    published: {
      'К звёздам': 'Поменяйте цвет планеты и ракеты — остальное подстроится.',
      Люблю: '',
      'Заказ принят': 'Для интернет-магазина: замените галочку своим знаком.',
    },
    packages: ['Grid.vuxextension.json', 'Wobble.vuxextension.json', 'starter.vuxplugin.json'],
    saves: [],
  },
  {
    name: 'anna',
    profile: { displayName: 'Анна Лисицына', bio: 'Стикеры и заставки', telegramChannel: '' },
    published: { 'Доброе утро': 'Солнце, холмы и облака — каждый слой можно двигать.', 'Перерыв на кофе': '' },
    packages: [],
    saves: ['К звёздам', 'Люблю'],
  },
];

interface User {
  name: string;
  profile: { displayName: string; bio: string; telegramChannel: string };
  /** Titles of projects with their descriptions. */
  published: Record<string, string>;
  /** Files that the studio hands out. */
  packages: string[];
  /** Titles of works. */
  saves: string[];
}

/** Signs the page's browser in, and returns a way to ask the server in that user's name. */
export async function signIn(page: Page, name: string) {
  const origin = new URL(page.url()).origin;
  // `page.request` shares its cookies with the page's browser context, so this signs in the page
  // itself, too.
  const signedIn = await page.request.post(`${origin}/test/sign-in`, { data: { name } });
  const { csrfToken } = await signedIn.json();
  return async (request: string, data?: object) => {
    const [method, path] = request.split(' ');
    const headers = { 'X-CSRF-Token': csrfToken };
    // An empty object is truthy, so saving a work sends `{}`, while a GET without `data` has no
    // body.
    const answer = await page.request.fetch(origin + path, { method, headers, ...(data && { data }) });
    const text = await answer.text();
    if (!answer.ok()) throw new Error(`${request}: ${text}`);
    // An empty answer comes back as an empty string, on which `JSON.parse` would throw.
    return text && JSON.parse(text);
  };
}
