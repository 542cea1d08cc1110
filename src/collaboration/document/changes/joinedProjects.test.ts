import { expect, test } from 'vitest';
import { type AnimationProject, keyMaker } from '#animation/document';
import { checkEditor, createTestEditor, keyedProject, takeStep, type Walker } from '#animation/editor/testing';
import { type Chance, createChance, unlessRefused } from '#platform/testing';
import type { KeyedKey } from '../keyed/KeyedLayer';
import { toCollaborationDocument } from '../toCollaborationDocument';
import { editsOnTop } from './editsOnTop';
import { inJoinedTime } from './inJoinedTime';

const seed = Number(process.env.WALK_SEED ?? 1);
const steps = Number(process.env.WALK_STEPS ?? 150);

test('whatever two devices do to a project at once, it holds the work of both', {
  timeout: 60_000 + steps * 1000,
}, async () => {
  const chance = createChance(seed);
  let joined = 0;
  for (let pair = 1; pair <= steps; pair++) {
    const base = (await workOn(keyedProject(), chance, chance.whole(0, 6))).project;
    const sides = [await workOn(base, chance, chance.whole(1, 3)), await workOn(base, chance, chance.whole(1, 3))];
    const [own, other] = sides.map(({ project }) => project);
    const done = `WALK_SEED=${seed}, pair ${pair}: ${sides.map(({ log }) => log.join(', ')).join(' | ')}`;
    const project = unlessRefused(() => editsOnTop(base, own, other));
    if (!project) continue;
    joined++;
    const { editor, stop } = createTestEditor(project);
    checkEditor(editor);
    stop();
    // A new duration stretches also what the other device has made in the former one.
    expect(lostOf(inJoinedTime(base, own, other), project), done).toEqual([]);
  }
  // Others become two versions.
  expect(joined).toBeGreaterThan(steps * 0.85);
});

async function workOn(start: AnimationProject, chance: Chance, changes: number) {
  const { editor, clock, stop } = createTestEditor(start);
  const walker: Walker = { editor, chance, clipboard: '', letGo: null };
  const log: string[] = [];
  for (let tries = 0; tries < 60 && log.length < changes; tries++) {
    const before = editor.state.project;
    const name = takeStep(walker);
    clock.pass(700);
    await new Promise(setImmediate);
    if (editor.state.project !== before) log.push(name);
  }
  walker.letGo?.();
  clock.pass(700);
  const { project } = editor.state;
  stop();
  return { project, log };
}

/** Layers that are missing or there twice, and what only one side has changed of them. */
function lostOf(versions: readonly AnimationProject[], project: AnimationProject): readonly string[] {
  const [before, own, other, joined] = [...versions, project].map(saidOf);
  const homes = versions.map(homesOf);
  return [...new Set([...own.keys(), ...other.keys(), ...joined.keys()])].filter((name) => {
    const [was, here, there, is] = [before, own, other, joined].map((said) => said.get(name) ?? '');
    if (/ fields [xy]$/.test(name)) {
      const [home, ...sides] = homes.map((each) => each.get(name.split(' ')[0]));
      // Each device has put the layer into a group of its own, whose corner may be another one.
      if (new Set([home, ...sides]).size > 2) return false;
      // One device has put it into such a group. There it is moved as far as the other one has moved it outside.
      if (sides[0] !== sides[1] && home && sides.every(Boolean))
        return Math.abs(Number(here) + Number(there) - Number(was) - Number(is)) > 1e-6;
    }
    if (here === there) return is !== here && Boolean(here);
    const [layer, property] = name.split(' ');
    const whole = [before, own, other].map((said) => said.get(`${layer} fields ${property}`));
    // A ready motion that is new to one device goes along with what the other one has done to the whole.
    if (!was && keyMaker({ id: name }) && new Set(whole).size > 1) return !is;
    return (here === was && is !== there && Boolean(there)) || (there === was && is !== here && Boolean(here));
  });
}

const homesOf = (project: AnimationProject) =>
  new Map(
    Object.entries(toCollaborationDocument(project).compositions).flatMap(([home, { layers }]) =>
      Object.keys(layers).map((id) => [id, home]),
    ),
  );

/** Every value of every layer, wherever that lies, but for places at keys, which count otherwise in a group. A layer that is there twice says everything twice. */
function saidOf(project: AnimationProject): ReadonlyMap<string, string> {
  const said = new Map<string, string>();
  for (const { layers } of Object.values(toCollaborationDocument(project).compositions))
    for (const { tracks, effects, effectOrder: _order, ...fields } of Object.values(layers))
      for (const [kind, values] of Object.entries({ ...tracks, effects, fields }))
        for (const [name, value] of Object.entries(values)) {
          const full = `${fields.id} ${kind} ${name}`;
          const shown = kind === 'x' || kind === 'y' ? { ...value, value: 0 } : value;
          said.set(full, (said.get(full) ?? '') + JSON.stringify(shown, inSeconds));
        }
  return said;
}

/** Another frame rate gives the times of keys another unit. */
function inSeconds(_name: string, part: Partial<KeyedKey> | null): unknown {
  const { tick, timebase, ...key } = part ?? {};
  return tick === undefined || timebase === undefined ? part : { ...key, time: (tick / timebase).toFixed(6) };
}
