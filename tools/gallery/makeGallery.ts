import { mkdir, rm } from 'node:fs/promises';
import type { Page } from 'playwright';
import { openStudio, type Studio } from '../../tests/openStudio';
import { fillStudio } from './fillStudio';
import { findBarriers } from './findBarriers';
import { changeLook, type Look, readWords, type Size } from './looks';
import { openScreen } from './openScreen';
import type { Screen } from './Screen';
import { screens } from './screens';
import { writeSheets } from './writeSheets';

const folder = 'dist/gallery';

/** So many pages are open at once. */
const hands = 6;

/** Takes pictures of all screens that the words ask for, and puts them on contact sheets; or looks for what keeps people out of them. */
export async function makeGallery(words: string[]): Promise<void> {
  const { isWanted, isCheck, sizes, looks } = readWords(words);
  const view = isCheck ? tellBarriers : takePicture;
  const shown = screens.filter(({ name }) => isWanted(name));
  const waiting = sizes.flatMap((size) => shown.map((screen) => ({ screen, size })));
  await rm(folder, { recursive: true, force: true });
  await mkdir(`${folder}/pictures`, { recursive: true });

  const [full, empty] = await Promise.all([openStudio(), openStudio()]);
  try {
    await fillStudio(full);
    const work = async () => {
      for (let next = waiting.shift(); next; next = waiting.shift())
        await showScreen(next.screen.visitor === 'new' ? empty : full, next.screen, next.size, looks, view);
    };
    await Promise.all(Array.from({ length: hands }, work));
    if (isCheck) return;
    const pictures = sizes.flatMap((size) =>
      looks.flatMap((look) => shown.map(({ name }) => ({ name, size, look, path: picturePath(name, size, look) }))),
    );
    await writeSheets(await full.openPage(), folder, pictures);
  } finally {
    await Promise.all([full.close(), empty.close()]);
  }
  console.log(`The sheets are in ${folder}/`);
}

type Viewer = (page: Page, name: string, size: Size, look: Look) => Promise<unknown>;

const takePicture: Viewer = (page, name, size, look) =>
  page.screenshot({ path: picturePath(name, size, look), scale: 'css' });

const tellBarriers: Viewer = async (page, name, size, { theme }) => {
  const barriers = await findBarriers(page);
  if (!barriers.length) return;
  console.log([`${name}, ${size}, ${theme}`, ...barriers].join('\n  '));
  process.exitCode = 1;
};

/** One screen in all its looks. What can't be reached is told, and its place on the sheets stays empty. */
async function showScreen(studio: Studio, screen: Screen, size: Size, looks: Look[], view: Viewer): Promise<void> {
  const page = await studio.openPage({ phone: size === 'phone' });
  try {
    for (const [k, look] of looks.entries()) {
      // The server makes its pages in one language each.
      const isOpen = k > 0 && (!screen.path || look.language === looks[k - 1].language);
      if (!isOpen) await openScreen(page, screen, look.language);
      await changeLook(page, look);
      // The texts of another language are loaded first.
      await page.waitForFunction((language) => document.documentElement.lang === language, look.language);
      await page.waitForTimeout(250);
      // A busy machine needs longer to draw everything in the new language.
      await page.evaluate(() => new Promise((resolve) => requestIdleCallback(resolve, { timeout: 5000 })));
      await view(page, screen.name, size, look);
    }
  } catch (failure) {
    console.error(`${screen.name}, ${size}: ${String(failure).split('\n', 3).join(' ')}`);
  }
  await page.context().close();
}

function picturePath(name: string, size: Size, { theme, language }: Look): string {
  return `${folder}/pictures/${name.replace(/\W+/g, '-')}-${size}-${theme}-${language}.png`;
}
