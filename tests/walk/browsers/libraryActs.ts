/*
 * Lets one device act in its user's library by pressing what the page shows. The acts are grouped
 * by the place where the hand stands, and each gives a text for the log. Opening or creating a
 * work goes through enter, which sets the new place and starts a new list of words. Writing and
 * taking back change that list, and closing or reloading ends in leave, which saves the words and
 * puts the hand back home.
 */
import type { Locator } from 'playwright';
import type { Chance } from '#platform/testing';
import type { Words } from './createWords';
import type { Device } from './openDevice';

/** One device among its user's own works. */
export interface LibraryHand {
  device: Device;
  chance: Chance;
  words: Words;
  place: 'home' | 'project' | 'design';
  /** What was written since the work was opened, newest last. */
  written: string[];
}

type Acts = Record<string, (hand: LibraryHand) => Promise<string>>;

export const libraryActs: Record<LibraryHand['place'], Acts> = {
  home: {
    async 'begin a project'(hand) {
      const { device, words } = hand;
      // With three cards one is opened instead. That act turns back here only when there are no
      // cards, so the two can't call each other in circles.
      if ((await projectCards(device).count()) >= mostWorks) return libraryActs.home['open a project'](hand);
      const word = words.next();
      await device.press('Новый проект');
      await device.page.getByLabel('Название').fill(word);
      await device.press('Создать проект');
      await device.page.getByRole('button', { name: 'Меню проекта' }).waitFor();
      // The title counts as the first word of the new project, so it is saved with the others and
      // takeBack leaves it alone.
      return enter(hand, 'project', word);
    },
    async 'open a project'(hand) {
      const cards = projectCards(hand.device);
      const count = await cards.count();
      if (!count) return libraryActs.home['begin a project'](hand);
      const card = cards.nth(hand.chance.whole(0, count - 1));
      const title = await card.getAttribute('aria-label');
      await card.click();
      await hand.device.page.getByRole('button', { name: 'Меню проекта' }).waitFor();
      return `${title} ${enter(hand, 'project')}`;
    },
    async 'begin a design'(hand) {
      const { device, words } = hand;
      const word = words.next();
      if (!(await goToDesigns(device))) return 'in vain';
      // The list of designs is already on the page, so this goes straight to openDesign and not
      // through 'open a design', which would turn to the list again.
      if ((await designCards(device).count()) >= mostWorks) return openDesign(hand);
      await device.press('Новый дизайн');
      // After a refusal designOpens has already gone home, which fits the place that the hand
      // still has.
      if (!(await designOpens(device))) return 'in vain';
      const title = device.page.getByLabel('Название дизайна');
      await title.fill(word);
      await title.press('Enter');
      return enter(hand, 'design', word);
    },
    async 'open a design'(hand) {
      if (!(await goToDesigns(hand.device))) return 'in vain';
      if (!(await designCards(hand.device).count())) return libraryActs.home['begin a design'](hand);
      return openDesign(hand);
    },
  },
  project: {
    async write(hand) {
      const { page, press } = hand.device;
      const word = hand.words.next();
      await press('Фигуры');
      await page.getByRole('dialog').getByRole('button', { name: 'Звезда' }).first().click();
      await page.getByLabel('Название слоя').fill(word);
      await page.getByLabel('Название слоя').press('Enter');
      hand.written.push(word);
      return word;
    },
    'take back': (hand) => takeBack(hand, 'Отменить действие'),
    async close(hand) {
      await hand.device.press('Назад к проектам');
      await atHome(hand.device);
      return leave(hand);
    },
    async reload(hand) {
      await hand.device.page.reload();
      // The page comes up in the same project again, so the way home is the same as in close.
      await hand.device.press('Назад к проектам');
      await atHome(hand.device);
      return leave(hand);
    },
  },
  design: {
    async write(hand) {
      const { page, press } = hand.device;
      const word = hand.words.next();
      await press('Текст (T)');
      const canvas = await page.getByLabel('Холст дизайна').boundingBox();
      if (!canvas) throw new Error('The canvas is not to be seen.');
      // A press on a text goes on with that one.
      const place = hand.written.length + hand.chance.whole(0, 3) * 10;
      // The spots are 60 pixels apart, counted from 250, 150 on the canvas. With 2 words written
      // and a pick of 3, place is 32, which is column 2 and row 3, so the click goes to 370, 330.
      // As the column moves on with the number of words, a new text doesn't land on the one
      // written just before.
      await page.mouse.click(canvas.x + 250 + (place % 10) * 60, canvas.y + 150 + Math.floor(place / 10) * 60);
      await page.keyboard.type(word);
      await page.keyboard.press('Escape');
      hand.written.push(word);
      return word;
    },
    'take back': (hand) => takeBack(hand, 'Отменить действие (Ctrl+Z)'),
    async close(hand) {
      await hand.device.press('Назад к дизайнам');
      // Home is two steps away. The list of designs has to show first, and the home page after it,
      // because the acts of 'home' start there.
      await hand.device.page.getByRole('button', { name: 'Новый дизайн' }).first().waitFor();
      await goHome(hand.device);
      return leave(hand);
    },
    async reload(hand) {
      const { page } = hand.device;
      // What isn't saved by then is left to the next page.
      if (hand.chance.is(0.5)) await page.locator('header').getByText('Сохранено', { exact: true }).waitFor();
      await page.reload();
      await hand.device.press('Назад к дизайнам');
      await page.getByRole('button', { name: 'Новый дизайн' }).first().waitFor();
      await goHome(hand.device);
      return leave(hand);
    },
  },
};

/** Few enough that two devices often work on the same. */
const mostWorks = 3;

const projectCards = ({ page }: Device) => page.getByRole('button', { name: /^Открыть проект / });

/**
 * An article counts as a design only if it shows a size in KiB.
 */
const designCards = ({ page }: Device) => page.getByRole('article').filter({ hasText: 'KiB' });

/**
 * Needs the list of designs on the page with at least one card, which both callers check, as the
 * last position would otherwise be -1. If the design can't be had, the device is home again and
 * the hand keeps its place.
 */
async function openDesign(hand: LibraryHand): Promise<string> {
  const cards = designCards(hand.device);
  const card = cards.nth(hand.chance.whole(0, (await cards.count()) - 1));
  const name = await card.getByRole('button').first().textContent();
  await card.getByRole('button').first().click();
  if (!(await designOpens(hand.device))) return `${name} in vain`;
  // The history ends with the page or the editor that it was made in.
  const undo = hand.device.page.getByRole('button', { name: 'Отменить действие (Ctrl+Z)' });
  if (await undo.isEnabled()) throw new Error(`Something in ${name} can be taken back that nobody has done.`);
  return `${name} ${enter(hand, 'design')}`;
}

function enter(hand: LibraryHand, place: LibraryHand['place'], ...words: string[]): string {
  // Changes the hand itself, since the walk holds on to the same one between steps. Without words,
  // as after opening an old work, the list starts empty and the result is an empty text.
  Object.assign(hand, { place, written: words });
  return words.join();
}

/** What was written is safe by now. */
function leave(hand: LibraryHand): string {
  // Has to come before enter, which replaces the list with an empty one.
  hand.words.save(hand.written);
  return enter(hand, 'home');
}

async function takeBack(hand: LibraryHand, button: string): Promise<string> {
  const { written, words } = hand;
  // The first word is the title, which has another history.
  if (written.length < 2) return 'nothing';
  // Takes the last word out of the list, so that leave no longer saves it. With a title and two
  // words written, the second of these goes and two entries stay.
  const word = written.splice(-1);
  await hand.device.press(button);
  words.forget(word);
  return word.join();
}

/** Whether the design can be had: it may be on the server alone, and parts of the studio are loaded when they are first needed. */
async function designOpens(device: Device): Promise<boolean> {
  if (await appears(device, device.page.getByLabel('Холст дизайна'))) return true;
  const back = device.page.getByRole('button', { name: 'Назад к дизайнам' });
  // The editor may have come up without its canvas. Its own button then leads back, before the
  // navigation is used to go home.
  if (await back.isVisible()) await back.click();
  await goHome(device);
  return false;
}

/** Whether this shows in the end, and not why it can't. */
async function appears({ page }: Device, wanted: Locator): Promise<boolean> {
  const refusal = page.getByRole('alert').or(page.getByRole('button', { name: 'Повторить', exact: true }));
  // Ends with whichever comes first, the wanted element or a refusal, so a page that can't load
  // doesn't use up the whole timeout. Both may show at once, and waitFor accepts just one element,
  // hence first().
  await wanted.or(refusal).first().waitFor();
  return wanted.isVisible();
}

export const atHome = ({ page }: Device) => page.locator('[data-home-page]').waitFor();

const turnTo = ({ page }: Device, name: string) => page.getByRole('navigation').getByRole('button', { name }).click();

/** Where the designs are listed, unless that page can't be loaded now. */
export async function goToDesigns(device: Device): Promise<boolean> {
  await turnTo(device, 'Дизайн');
  // A refusal leads home, so after false the device stands where the acts of 'home' begin.
  if (await appears(device, device.page.getByRole('button', { name: 'Новый дизайн' }).first())) return true;
  await goHome(device);
  return false;
}

export async function goHome(device: Device): Promise<void> {
  await turnTo(device, 'Главная');
  await atHome(device);
}
