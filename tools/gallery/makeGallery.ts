import { mkdir, rm } from 'node:fs/promises';
import { openStudio, type Studio } from '../../tests/openStudio';
import { fillStudio } from './fillStudio';
import { changeLook, type Look, readWords, type Size } from './looks';
import { openScreen } from './openScreen';
import { type Screen, screens } from './screens';
import { writeSheets } from './writeSheets';

const folder = 'dist/gallery';

/** So many pages are open at once. */
const hands = 6;

/** Takes pictures of all screens that the words ask for, and puts them on contact sheets. */
export async function makeGallery(words: string[]): Promise<void> {
  const { isWanted, sizes, looks } = readWords(words);
  const shown = screens.filter(({ name }) => isWanted(name));
  const waiting = sizes.flatMap((size) => shown.map((screen) => ({ screen, size })));
  await rm(folder, { recursive: true, force: true });
  await mkdir(`${folder}/pictures`, { recursive: true });

  const [full, empty] = await Promise.all([openStudio(), openStudio()]);
  try {
    await fillStudio(full);
    const work = async () => {
      for (let next = waiting.shift(); next; next = waiting.shift())
        await takePictures(next.screen.visitor === 'new' ? empty : full, next.screen, next.size, looks);
    };
    await Promise.all(Array.from({ length: hands }, work));
    const pictures = sizes.flatMap((size) =>
      looks.flatMap((look) => shown.map(({ name }) => ({ name, size, look, path: picturePath(name, size, look) }))),
    );
    await writeSheets(await full.openPage(), folder, pictures);
  } finally {
    await Promise.all([full.close(), empty.close()]);
  }
  console.log(`The sheets are in ${folder}/`);
}

/** One screen in all its looks. What can't be reached is told, and its place on the sheets stays empty. */
async function takePictures(studio: Studio, screen: Screen, size: Size, looks: Look[]): Promise<void> {
  const page = await studio.openPage({ phone: size === 'phone' });
  try {
    for (const [k, look] of looks.entries()) {
      // The server makes its pages in one language each.
      const isOpen = k > 0 && (!screen.path || look.language === looks[k - 1].language);
      if (!isOpen) await openScreen(page, screen, look.language);
      await changeLook(page, look);
      await page.waitForTimeout(250);
      await page.screenshot({ path: picturePath(screen.name, size, look), scale: 'css' });
    }
  } catch (failure) {
    console.error(`${screen.name}, ${size}: ${String(failure).split('\n', 3).join(' ')}`);
  }
  await page.context().close();
}

function picturePath(name: string, size: Size, { theme, language }: Look): string {
  return `${folder}/pictures/${name.replace(/\W+/g, '-')}-${size}-${theme}-${language}.png`;
}
