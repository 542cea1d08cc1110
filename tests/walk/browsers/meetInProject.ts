import { expect } from 'vitest';
import type { AnimationProject } from '#animation/document';
import { layersOf } from './Deeds';
import type { Device } from './openDevice';
import { getInStep, isSaved, keptProject, type SharedHand } from './SharedHand';
import { openShared } from './sharedProject';

/** Fails unless every device, the server and a guest who has just come hold the same, and in it all that was done. */
export async function meetInProject(
  hands: readonly SharedHand[],
  guest: Device,
  note: (text: string) => void,
): Promise<void> {
  for (const hand of hands) await getInStep(hand, note);

  const [room] = (await guest.ask('/api/collaboration/projects')).projects;
  const { layers } = (await guest.ask(`/api/collaboration/projects/${room.id}`)).room.project as AnimationProject;
  for (const { deeds, mark } of hands) {
    expect(layersOf(mark, layers), 'the own layers on the server').toEqual(deeds.now());
    deeds.confirm();
  }

  await openShared(guest);
  await expect.poll(() => isSaved(guest)).toBe(true);
  const devices = [...hands.map(({ device }) => device), guest];
  const [first, ...others] = await Promise.all(devices.map(picture));
  for (const [k, other] of others.entries()) expect(other, devices[k + 1].name).toBe(first);
  // What others have done is written a little later.
  const inTime = { timeout: 20_000 };
  for (const device of devices)
    await expect
      .poll(async () => (await keptProject(device)).layers, { ...inTime, message: device.name })
      .toEqual(layers);
}

/** The frame on the canvas, as the page draws it. */
const picture = ({ page }: Device) => page.getByLabel('Холст анимации').locator('svg').first().innerHTML();
