import { expect } from 'vitest';
import type { AnimationProject } from '#animation/document';
import type { Chance } from '#platform/testing';
import { runCopyPlugin } from './copyPlugin';
import { createDeeds, type Deeds, type Look, layersOf } from './Deeds';
import type { Device } from './openDevice';

/** One device in the shared project. */
export interface SharedHand {
  device: Device;
  chance: Chance;
  /** Begins the names of all layers that only this device touches. */
  mark: string;
  deeds: Deeds;
  /** How many layers this device has named. */
  named: number;
  /** Lets go of what the mouse holds. */
  letGo: (() => Promise<void>) | null;
  /** Changed what others change, too, since everything was saved: only then edits may not fit together. */
  isContesting: boolean;
}

export function createSharedHand(device: Device, chance: Chance, mark: string): SharedHand {
  return { device, chance, mark, deeds: createDeeds(), named: 0, letGo: null, isContesting: false };
}

export const commonLayer = 'общий';

const fields = { x: 'Позиция X', y: 'Позиция Y', rotation: 'Поворот', inPoint: 'Начало, с' } as const;
const shapes = ['Эллипс', 'Звезда', 'Треугольник', 'Прямоугольник'];

/** What somebody does in the shared project. Each says what it did. */
const sharedActs: Record<string, (hand: SharedHand) => Promise<string>> = {
  async draw(hand) {
    const { device, chance, deeds, mark } = hand;
    await device.press('Фигуры');
    await device.page
      .getByRole('dialog')
      .getByRole('button', { name: chance.pick(shapes) })
      .first()
      .click();
    deeds.do(deeds.now());
    const name = `${mark}${++hand.named}`;
    const title = device.page.getByLabel('Название слоя');
    await title.fill(name);
    await title.press('Enter');
    deeds.do({ ...deeds.now(), [name]: await shownLook(device) });
    return name;
  },
  async set(hand) {
    const { device, chance, deeds } = hand;
    const name = await openOwnLayer(hand);
    const field = chance.pick(['x', 'y', 'rotation'] as const);
    const value = chance.whole(1, 400);
    await setField(device, field, value);
    const look = deeds.now()[name];
    // A value that was there before is no step.
    if (look[field] !== value) deeds.do({ ...deeds.now(), [name]: { ...look, [field]: value } });
    return `${field} of ${name} to ${value}`;
  },
  /** Takes the layer's bar in the timeline. Others act while it is held. */
  async hold(hand) {
    const { device, chance, deeds } = hand;
    const name = await openOwnLayer(hand);
    const bar = await device.page.getByRole('button', { name: `Время слоя · ${name}`, exact: true }).boundingBox();
    if (!bar) throw new Error(`${name} has no bar.`);
    const { mouse } = device.page;
    const y = bar.y + bar.height / 2;
    await mouse.move(bar.x + bar.width / 2, y);
    await mouse.down();
    await mouse.move(bar.x + bar.width / 2 + chance.whole(20, 120), y, { steps: 3 });
    hand.letGo = async () => {
      await mouse.up();
      const look = await shownLook(device);
      if (look.inPoint !== deeds.now()[name].inPoint) deeds.do({ ...deeds.now(), [name]: look });
    };
    return name;
  },
  async delete(hand) {
    const { device, deeds } = hand;
    const name = await openOwnLayer(hand);
    await device.press('Удалить слой');
    const { [name]: _, ...rest } = deeds.now();
    deeds.do(rest);
    return name;
  },
  async plugin(hand) {
    const { device, deeds } = hand;
    const name = await openOwnLayer(hand);
    let copy = `${name}+`;
    while (deeds.now()[copy]) copy += '+';
    await runCopyPlugin(device);
    deeds.do({ ...deeds.now(), [copy]: deeds.now()[name] });
    return `${name} to ${copy}`;
  },
  async undo(hand) {
    const isDone = await stepThroughHistory(hand, 'Отменить действие', hand.deeds.nextUndo()?.isContested);
    if (isDone) hand.deeds.undo();
    return isDone ? '' : 'refused';
  },
  async redo(hand) {
    const isDone = await stepThroughHistory(hand, 'Повторить действие', hand.deeds.nextRedo()?.isContested);
    if (isDone) hand.deeds.redo();
    return isDone ? '' : 'refused';
  },
  /** The one layer that everybody moves. */
  async contest(hand) {
    const { device, chance, deeds } = hand;
    await openLayer(device, commonLayer);
    const value = chance.whole(1, 2000);
    const isNew = (await shownLook(device)).x !== value;
    await setField(device, 'x', value);
    hand.isContesting = true;
    if (isNew) deeds.do(deeds.now(), true);
    return `to ${value}`;
  },
};

/** Does it, unless a conflict shows meanwhile, in which nothing can be edited. */
export async function actInProject(hand: SharedHand, name: string): Promise<string> {
  try {
    return await sharedActs[name](hand);
  } catch (failure) {
    if (!(await acceptButton(hand.device).isVisible())) throw failure;
    await hand.device.page.keyboard.press('Escape');
    return 'in vain';
  }
}

/** An act that can be done now. */
export function chooseAct({ chance, deeds }: SharedHand): string {
  const count = Object.keys(deeds.now()).length;
  if (count < 2) return 'draw';
  const possible = [
    'set',
    'set',
    'set',
    'hold',
    'plugin',
    count < 8 ? 'draw' : 'delete',
    ...(deeds.nextUndo() ? ['undo', 'undo'] : []),
    ...(deeds.nextRedo() ? ['redo', 'redo'] : []),
    'contest',
    'contest',
    'contest',
  ];
  return chance.pick(possible);
}

/** Whether the step was made: only one that somebody else has overtaken may be refused. */
async function stepThroughHistory(hand: SharedHand, button: string, isContested = false): Promise<boolean> {
  const { page, press, told } = hand.device;
  const before = told.length;
  await press(button);
  if (!isContested) return true;
  hand.isContesting = true;
  await page.waitForTimeout(200);
  return !told.slice(before).some((text) => text.includes('Элемент изменён другим участником.'));
}

async function openOwnLayer({ device, chance, deeds }: SharedHand): Promise<string> {
  const name = chance.pick(Object.keys(deeds.now()).sort());
  await openLayer(device, name);
  return name;
}

async function openLayer({ page, press }: Device, name: string): Promise<void> {
  if (await page.getByRole('button', { name: 'Все слои', exact: true }).isVisible()) await press('Все слои');
  const row = page.getByRole('button', { name: `Открыть слой ${name}`, exact: true });
  // The page has only the rows in view, from the frame after the one that scrolled.
  const rows = page.getByRole('region', { name: 'Прокрутка временной шкалы' });
  for (let top = 0; top < 3000 && !(await row.isVisible()); top += 100)
    await rows.evaluate(async (element, top) => {
      element.scrollTo({ top });
      for (let frames = 0; frames < 3; frames++) await new Promise(requestAnimationFrame);
    }, top);
  await row.click();
}

async function setField({ page }: Device, field: keyof Look, value: number): Promise<void> {
  const input = page.getByRole('spinbutton', { name: fields[field], exact: true });
  await input.fill(String(value));
  await input.press('Enter');
}

/** What the fields say of the open layer. */
async function shownLook({ page }: Device): Promise<Look> {
  const read = async (field: keyof Look) =>
    Number(await page.getByRole('spinbutton', { name: fields[field], exact: true }).inputValue());
  return { x: await read('x'), y: await read('y'), rotation: await read('rotation'), inPoint: await read('inPoint') };
}

/** The shared project as this device has kept it. */
export async function keptProject({ records }: Device): Promise<AnimationProject> {
  const rows = (await records('frestovane-collaboration', 'sessions')) as {
    savedAt: number;
    value: { project: AnimationProject };
  }[];
  const [latest] = rows.sort((a, b) => b.savedAt - a.savedAt);
  return latest.value.project;
}

/** Fails unless the device shows all that its user did there, and nothing that was taken back. */
async function checkOwnLayers({ device, deeds, mark }: SharedHand): Promise<void> {
  await expect
    .poll(async () => layersOf(mark, (await keptProject(device)).layers), { timeout: 3000 })
    .toEqual(deeds.now());
}

export const isSaved = ({ page }: Device) =>
  page.getByRole('complementary', { name: 'Совместный проект' }).getByText('Все изменения сохранены').isVisible();

/** Notes what the studio calls saved. */
export async function noteSaved(hand: SharedHand): Promise<void> {
  if (hand.letGo || !(await isSaved(hand.device))) return;
  hand.deeds.confirm();
  hand.isContesting = false;
}

/** Lets go of what is held, and decides about what no longer fits. */
export async function settle(hand: SharedHand, note: (text: string) => void): Promise<void> {
  await hand.letGo?.();
  hand.letGo = null;
  await settleConflict(hand, note);
  await checkOwnLayers(hand);
  await noteSaved(hand);
}

/** Shows for as long as there is a conflict. */
const acceptButton = ({ page }: Device) => page.getByRole('button', { name: 'Принять серверную версию' });

async function settleConflict(hand: SharedHand, note: (text: string) => void): Promise<void> {
  const { device, deeds, mark } = hand;
  const accept = acceptButton(device);
  if (!(await accept.isVisible())) return;
  note(`${device.name}: conflict, takes the server’s version`);
  expect(hand.isContesting, `without a reason: ${device.told.slice(-3).join(' | ')}`).toBe(true);
  await accept.click();
  await device.press('Подтвердить');
  await accept.waitFor({ state: 'detached' });
  deeds.takeUp(layersOf(mark, (await keptProject(device)).layers));
  hand.isContesting = false;
}

/** Waits until the device has what the server has. After many failures it tries again only every 24 seconds. */
export async function getInStep(hand: SharedHand, note: (text: string) => void): Promise<void> {
  const isInStep = async () => {
    await settleConflict(hand, note);
    return isSaved(hand.device);
  };
  const patience = { timeout: 45_000, interval: 100, message: `${hand.device.name} is in step` };
  await expect.poll(isInStep, patience).toBe(true);
}
