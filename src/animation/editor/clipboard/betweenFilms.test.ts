/*
 * Copies layers out of one test editor as text and pastes that text into another, to check what a
 * film makes of layers from a film of another length or size. The first tests are about time: what
 * is stretched, cut or left as it was. Later ones check when pasted compositions are shared with
 * those already there, how many fit, and where a layer lands. The films are plain values built
 * from one short card, so each case differs from it only in what it spells out.
 */
import { expect, test } from 'vitest';
import {
  type AnimationProject,
  createComposition,
  createEffect,
  createLayer,
  createProject,
  groupLayersIntoComposition,
  insertCompositionInstance,
  type Layer,
  projectToSvg,
  setKeyframe,
} from '#animation/document';
import { theseLayers } from '../document/Edit';
import { clipboardActs, createTestEditor } from '../testing';

const card = { ...createProject(), duration: 3 };
const text = createLayer('star', card, { id: 'text' });
/**
 * A single key is enough for a layer to count as moving, which keeps it from being stretched in a
 * longer film.
 */
const moving = setKeyframe(text, 'x', 1, 20, 'linear');
const glow = createEffect('glow');
/**
 * The track of x is borrowed for the radius of the glow, so the layer itself stands still and only
 * its effect changes.
 */
const flickering = { ...glow, tracks: { radius: moving.tracks.x ?? [] } };
const groupOf = (layer: Layer) => groupLayersIntoComposition({ ...card, layers: [layer] }, [layer.id]).project;

/** What a copy of these layers, by default all, is as text. */
function copyOf(from: AnimationProject, ids = from.layers.map(({ id }) => id)): string {
  // The text comes from an editor of its own, so nothing but the clipboard passes from one film to
  // the other.
  const { editor } = createTestEditor(from);
  editor.store.setState(theseLayers(ids));
  const walker = { editor, clipboard: '' };
  clipboardActs.copy(walker as Parameters<typeof clipboardActs.copy>[0]); // all that copying asks of it
  return walker.clipboard;
}

function open(film: AnimationProject) {
  const { editor, notices } = createTestEditor(film);
  const paste = (clipboard: string) =>
    clipboardActs.paste({ editor, clipboard } as Parameters<typeof clipboardActs.paste>[0]); // the same
  return { editor, notices, paste };
}

// The numbers are the expected start and end in a film of 6 seconds. Only what stands still and
// fills its own 3 seconds is stretched to 6; movement, also in an effect or inside a group, or a
// start or end of its own keeps the old times.
test.each<[string, AnimationProject, number, number]>([
  ['that stands still', { ...card, layers: [text] }, 0, 6],
  ['that glows all the time', { ...card, layers: [{ ...text, effects: [glow] }] }, 0, 6],
  ['of several colours, which is a group', groupOf(text), 0, 6],
  ['that moves', { ...card, layers: [moving] }, 0, 3],
  ['whose glow changes', { ...card, layers: [{ ...text, effects: [flickering] }] }, 0, 3],
  ['in a group in which it moves', groupOf(moving), 0, 3],
  ['that was there later', { ...card, layers: [{ ...text, inPoint: 1 }] }, 1, 3],
  ['that was over before the end', { ...card, layers: [{ ...text, outPoint: 2 }] }, 0, 2],
])('a text %s is pasted into a longer film', (_, from, inPoint, outPoint) => {
  const film = { ...card, duration: 6 };
  const { editor, paste } = open(film);
  paste(copyOf(from));
  const { project } = editor.state;
  expect(project).toMatchObject({ duration: 6, layers: [{ inPoint, outPoint }] });
  // Both films are drawn a moment before their end. The pictures differ only if the pasted layer
  // is still shown there, so the end is checked in what is seen and not just in the field.
  const [ground, last] = [film, project].map((shown) => projectToSvg(shown, 6 - 1 / 60));
  expect(last !== ground).toBe(outPoint === 6);
});

test('a text from a longer film leaves the duration as it is, also beside a scene that is pasted with it', () => {
  const film = { ...card, duration: 25 };
  // The key at 6 lies behind the layer's own end at 2.5 and behind the 3 seconds of the card. It
  // is cut with a notice instead of making the card longer.
  const scene = setKeyframe({ ...createLayer('star', film, { id: 'scene' }), outPoint: 2.5 }, 'x', 6, 20, 'linear');
  const { editor, notices, paste } = open(card);
  paste(copyOf({ ...film, layers: [createLayer('star', film), scene] }));
  expect(editor.state.view).toMatchObject({ duration: 3, layers: [{ outPoint: 3 }, { outPoint: 2.5 }] });
  expect(notices.at(-1)).toBe('Обрезаны ключи за концом композиции: 1');
});

// The group spans 25 seconds in its own film, but its only layer shows from 1 to 2.5, and the
// pasted layer gets just these times.
test('a group from a longer film brings along only the time in which it shows something', () => {
  const film = { ...card, duration: 25 };
  const scene = { ...moving, inPoint: 1, outPoint: 2.5 };
  const { editor, paste } = open(card);
  paste(copyOf(groupLayersIntoComposition({ ...film, layers: [scene] }, [scene.id]).project));
  expect(editor.state.view).toMatchObject({ duration: 3, layers: [{ inPoint: 1, outPoint: 2.5 }] });
  expect(projectToSvg(editor.state.view, 2)).toContain('<path');
});

// The content shows only from 1 to 2, yet both layers keep 0 to 3. Trimming the copy as for
// another film would hide a title that is later moved within the composition.
test('a group keeps its time in its own film, where its title may be moved in it later', () => {
  const film = groupOf({ ...moving, inPoint: 1, outPoint: 2 });
  const { editor, paste } = open(film);
  paste(copyOf(film));
  expect(editor.state.view.layers).toMatchObject([0, 1].map(() => ({ inPoint: 0, outPoint: 3 })));
});

// One moving layer holds back the still one beside it: stretching the text alone to 6 would leave
// it standing after the figure is gone.
test.each([
  ['still card lasts', [text, text], [6, 6]],
  ['moving figure stays in one piece', [text, moving], [3, 3]],
])('a dropped %s', async (_, layers, ends) => {
  const { editor } = open({ ...card, duration: 6 });
  await editor.imports.importFiles([new File([JSON.stringify({ ...card, layers })], 'a.json')]);
  expect(editor.state.view.layers.map(({ outPoint }) => outPoint)).toEqual(ends);
});

// The text is held back only by movement that lasts to the end of the copied film. An arm that is
// over at 2 leaves before the text anyway, so the text may go on to 6.
test.each([
  ['a figure whose arm moves stays in one piece', {}, [3, 3]],
  ['a text goes on after what was over before its end', { outPoint: 2 }, [6, 2]],
])('pasted into a longer film, %s', (_, arm, ends) => {
  const { editor, paste } = open({ ...card, duration: 6 });
  paste(copyOf({ ...card, layers: [text, { ...moving, id: 'arm', ...arm }] }));
  expect(editor.state.view.layers.map(({ outPoint }) => outPoint)).toEqual(ends);
});

/** A card that shows another composition, such as its button. */
function endCard(name = 'Концовка'): AnimationProject {
  // Two levels are built: the film shows the whole card, and the card shows the button. Both
  // compositions have to be in the list, as a layer refers to them by identifier.
  const button = { ...createComposition(card, 'Кнопка'), layers: [moving] };
  const withButton = insertCompositionInstance({ ...card, compositions: [button] }, button.id, null);
  const whole = { ...createComposition(withButton, name), layers: withButton.layers };
  return insertCompositionInstance({ ...card, compositions: [button, whole] }, whole.id, null);
}

// A paste can use again what an earlier one left behind. With two new compositions each time, 21
// pastes would add 42 and run into the limit of 32.
test.each([
  ['an end card', endCard()],
  ['a group', groupOf(moving)],
])('%s that is pasted and deleted again and again takes room only once', (_, from) => {
  const { editor, notices, paste } = open(from);
  const copied = copyOf(from);
  for (let time = 0; time < 20; time++) {
    paste(copied);
    editor.layers.deleteSelectedLayers();
  }
  paste(copied);
  const { project } = editor.state;
  // There are twice as many compositions as in the source, because the ones that the first layer
  // shows are not shared with the copy.
  expect([notices, project.compositions?.length]).toEqual([[], 2 * (from.compositions?.length ?? 0)]);
  expect(new Set(project.layers.map(({ compositionId }) => compositionId)).size).toBe(2);
});

const withCard = endCard();
const [button, whole] = withCard.compositions ?? [];
const version = { ...createComposition(card, 'Вертикально'), layers: [createLayer('star', card)] };

// An equal composition may be used again only while nobody shows, edits or has changed it or its
// parts. In the two cases where one is open, sharing would also make a composition contain itself.
test.each<[string, Partial<AnimationProject>, string | null]>([
  ['another version shows', { compositions: [button, whole, { ...version, layers: withCard.layers }] }, null],
  ['another version shows a part of', { compositions: [button, whole, { ...version, layers: whole.layers }] }, null],
  ['is edited', {}, whole.id],
  ['of which a part is edited', {}, button.id],
  ['was changed since', { compositions: [button, { ...whole, background: '#ff0000' }] }, null],
])('a pasted composition stays apart from an equal one that %s', (_, changes, editedId) => {
  const { editor, notices, paste } = open({ ...withCard, layers: [], ...changes });
  editor.document.openComposition(editedId);
  const before = editor.state.project.compositions ?? [];
  paste(copyOf(withCard));
  const { view, project } = editor.state;
  const ids = before.map(({ id }) => id);
  // The card and its button both come as new compositions, even where only one of them is in use.
  expect([notices, project.compositions?.length]).toEqual([[], before.length + 2]);
  expect(ids).not.toContain(view.layers.at(-1)?.compositionId);
});

test('whoever pastes into a full project reads how many compositions it may have', () => {
  // The project is full with these 32, so the two of the card are refused as a whole: no layer
  // arrives without its composition.
  const compositions = Array.from({ length: 32 }, (_, k) => ({ ...version, id: `${k}` }));
  const { editor, notices, paste } = open({ ...card, compositions });
  paste(copyOf(withCard));
  expect([notices, editor.state.project.layers]).toEqual([['Допустимо до 32 композиций.'], []]);
});

const story = { ...card, width: 1080, height: 1920 };

// The distance from the middle is kept first: 500, 900 lies 40 and 60 before the middle of the
// story and comes to 216, 196 in a film of 512. If that falls outside, the old coordinates are
// kept where they fit, as with 100, 120, and otherwise the layer goes to the middle. What was
// outside in its own film stays outside.
test.each<[string, Partial<Layer>, AnimationProject, number[]]>([
  ['the middle', { x: 540, y: 960 }, card, [256, 256]],
  ['above the middle', { x: 500, y: 900 }, card, [216, 196]],
  ['the lower edge, which would be outside', { x: 540, y: 1800 }, card, [256, 256]],
  ['outside', { x: -300, y: 960 }, card, [-584, 256]],
  ['the lower edge, into another story', { x: 540, y: 1800 }, story, [540, 1800]],
  ['a corner, where it fits', { x: 100, y: 120 }, card, [100, 120]],
  ['a corner, from which it hangs out', { x: 10, y: 400 }, card, [10, 400]],
  ['all of it', { x: 540, y: 960, width: 2000, height: 2800 }, { ...story, width: 1920 }, [960, 960]],
])('a layer of a story from %s is seen in another film, with its keys', (_, place, film, [x, y]) => {
  // The x is held by a key and the y by the layer's field, so a shift that forgot either of them
  // would show.
  const layer = setKeyframe(createLayer('ellipse', story, place), 'x', 0, place.x ?? 0, 'linear');
  const { editor, paste } = open(film);
  paste(copyOf({ ...story, layers: [layer] }));
  const [pasted] = editor.state.view.layers;
  expect([pasted.tracks.x?.[0].value, pasted.y]).toEqual([x, y]);
});
