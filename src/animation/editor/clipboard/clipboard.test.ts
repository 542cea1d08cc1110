/*
 * Checks the steps of the clipboard without an editor: collecting layers, turning them into text
 * and back, merging them into a project, and telling other kinds of text apart. The first tests
 * follow identifiers, names and lengths through a merge. The later ones feed hand-written text to
 * the parser, which throws for a damaged copy of the editor's own but gives undefined for anything
 * else.
 */
import { expect, test } from 'vitest';
import {
  type AnimationProject,
  createComposition,
  createLayer,
  createProject,
  groupLayersIntoComposition,
  isGroup,
  type Layer,
  mergeClipboardProject,
} from '#animation/document';
import { collectClipboardLayers } from './collectClipboardLayers';
import { serializeEditorClipboard } from './EditorClipboardPayload';
import { isLottieJson, isSvgText } from './foreignTexts';
import { parseEditorClipboard } from './parseEditorClipboard';

/** A layer that shows a composition which shows another one, beside a composition that nobody shows. */
function nestedProject(): AnimationProject {
  const project = createProject();
  const unused = createComposition(project, 'Unused');
  // Inner is shown only by Outer and never by the film directly, so copying has to follow
  // references through more than one level.
  const inner = { ...createComposition(project, 'Inner'), layers: [createLayer('star', project)] };
  const shown = createLayer('rectangle', project, { compositionId: inner.id });
  const outer = { ...createComposition(project, 'Outer'), layers: [shown] };
  const layers = [createLayer('ellipse', project), createLayer('rectangle', project, { compositionId: outer.id })];
  return { ...project, layers, compositions: [inner, unused, outer] };
}

test('copied layers bring the compositions that they show, and share no identifier with them after pasting', () => {
  const project = nestedProject();
  const payload = collectClipboardLayers(project, [project.layers[1]]);
  // Going through text and back is what a real paste does, and it also leaves no object shared
  // with the source.
  const pasted = payload && parseEditorClipboard(serializeEditorClipboard(payload));
  if (pasted?.kind !== 'layers') throw new Error('Layers expected.');
  expect(pasted.project.compositions?.map(({ name }) => name)).toEqual(['Inner', 'Outer']);

  const once = mergeClipboardProject(project, pasted.project);
  // The same payload is merged a second time into the result, where its identifiers would clash
  // with both the originals and the first copy.
  const { view } = mergeClipboardProject(once.view, pasted.project);
  // The pattern needs a quote right before id, so references such as compositionId aren't counted
  // as duplicates.
  const ids = JSON.stringify(view).match(/"id":"[^"]+"/g) ?? [];
  expect(new Set(ids).size).toBe(ids.length);
  const shown = view.compositions?.find(({ id }) => id === view.layers.at(-1)?.compositionId);
  expect(shown?.name).toBe('Outer');
});

test('pasted groups get numbers that are free, and stay groups', () => {
  const project = createProject();
  const grouped = (layers: readonly Layer[], name: string) =>
    groupLayersIntoComposition({ ...project, layers }, [layers[0].id], null, name).project;
  const there = grouped([createLayer('star', project)], 'Группа 1');
  // The pasted group holds one named with 2 and is itself named with 1, which is taken in the
  // target. It can't become 2 either, as its own inner group has that number, so it gets 3.
  const inner = grouped([createLayer('star', project)], 'Группа 2');
  const pasted = groupLayersIntoComposition(inner, [inner.layers[0].id], null, 'Группа 1').project;
  const { layers, compositions = [] } = mergeClipboardProject(there, pasted).view;
  expect(compositions.map(({ name }) => name)).toEqual(['Группа 1', 'Группа 2', 'Группа 3']);
  expect(compositions.every(isGroup)).toBe(true);
  expect(layers.map(({ name }) => name)).toEqual(['Группа 1', 'Группа 3']);
  // The renamed group must still be tied together: its layer in the film points to it, and the
  // layer inside it points to the inner group's new identifier.
  expect(compositions[2]).toMatchObject({
    id: layers[1].compositionId,
    layers: [{ name: 'Группа 2', compositionId: compositions[1].id }],
  });
});

test('the composition becomes as long as what is pasted', () => {
  const project = { ...createProject(), duration: 3 };
  // Pasting can only lengthen: 3 seconds grow to 5, but a source of 1 second leaves them at 3.
  expect(mergeClipboardProject(project, { ...project, duration: 5 }).view.duration).toBe(5);
  expect(mergeClipboardProject(project, { ...project, duration: 1 }).view.duration).toBe(3);
});

test.each([false, true])(
  'what lasted to the end of a film still does when a longer layer comes, also in a group: %s',
  (isGroup) => {
    const film = { ...createProject(), duration: 5 };
    const whole = { ...film, layers: [createLayer('rectangle', film, { id: 'ground' })] };
    const ground = isGroup ? groupLayersIntoComposition(whole, ['ground']).project : whole;
    // The star ends at 5 although its project lasts 6, and it keeps that end. The ground filled
    // its film of 5 seconds and is drawn out to 6, in a group together with the group's
    // composition.
    const { view } = mergeClipboardProject(ground, { ...film, duration: 6, layers: [createLayer('star', film)] });
    expect(view.layers.map(({ outPoint }) => outPoint)).toEqual([6, 5]);
    expect(view.compositions?.map(({ duration, layers }) => [duration, layers[0].outPoint])).toEqual(
      isGroup ? [[6, 6]] : [],
    );
  },
);

test('scenes that are copied out of a longer film don’t make another one longer than they need', () => {
  const film = { ...createProject(), duration: 25 };
  // The layer is over at 4 but has a key at 6, and it is the key that sets the length needed. A
  // film of 8 seconds stays as it is and one of 3 grows to 6, not to the 25 of the source.
  const scene = createLayer('star', film, {
    outPoint: 4,
    tracks: { x: [{ id: 'k', time: 6, value: 0, easing: 'linear' }] },
  });
  const payload = collectClipboardLayers({ ...film, layers: [scene] }, [scene]);
  if (payload?.kind !== 'layers') throw new Error('Layers expected.');
  const durationIn = (duration: number) =>
    mergeClipboardProject({ ...createProject(), duration }, payload.project).view.duration;
  expect([8, 3].map(durationIn)).toEqual([8, 6]);
});

/**
 * The given fields are spread last, so a case can also replace the format's own ones, such as the
 * version.
 */
const copied = (fields: object) => JSON.stringify({ format: 'frestovane-clipboard', version: 1, ...fields });
const key = { id: 'k', time: 1, value: 5, easing: 'linear' };

// The expected message only has to be contained in the error, so the short ones match any text
// that begins with this word.
test.each([
  ['of a later version', copied({ version: 2 }), 'Некорректные данные слоя.'],
  ['with a key of the fill', copied({ kind: 'key', property: 'fill', key }), 'Некорректный ключевой кадр.'],
  ['with something else among its keys', copied({ kind: 'key', property: 'x', key, keys: [null, 5] }), 'Некорректный'],
  ['without its key', copied({ kind: 'key', property: 'x' }), 'Некорректный'],
  ['with a key without a time', copied({ kind: 'key', property: 'x', key: { ...key, time: 'soon' } }), 'Некорректный'],
])('a copied text %s is refused', (_, text, message) => expect(() => parseEditorClipboard(text)).toThrow(message));

// The identifier is dropped on parsing, so a key that is pasted several times can't bring the same
// one along each time.
test('a copied key keeps all but its identifier', () => {
  const pasted = parseEditorClipboard(copied({ kind: 'key', property: 'opacity', key }));
  expect(pasted).toMatchObject({ kind: 'key', property: 'opacity', key: { time: 1, value: 5, easing: 'linear' } });
  expect(pasted).not.toMatchObject({ key: { id: 'k' } });
});

// The samples cover text that isn't JSON, JSON that isn't an object, and an object without the
// editor's format. None of them may throw, since any text can be on the clipboard.
test('a text that is no copy of the editor is nobody’s fault', () => {
  expect(['Привет', '5', 'null', '{"a":1}', '['].map(parseEditorClipboard)).toEqual(Array(5).fill(undefined));
});

// The opening tag has to be the first thing after a prolog and closed comments, in upper or lower
// case. One inside a comment doesn't count, nor does one that closes itself or a longer name. The
// run of 5000 comments checks that a long beginning still gets an answer.
test.each([
  ['<svg/>', false],
  ['<SVG viewBox="0 0 1 1">', true],
  [' <?xml version="1.0"?>\n<!-- a --><!-- <b> -->\n<svg>', true],
  ['<!-- <svg> -->', false],
  ['<!-- <svg>', false],
  [`${'<!-- a -->'.repeat(5000)}<p>`, false],
  ['<svgs>', false],
])('%.40s is SVG: %s', (text, expected) => expect(isSvgText(text)).toBe(expected));

// The version must be a string: the same text with 5.5 as a number is turned down.
test('Lottie is told by three fields', () => {
  expect(isLottieJson('{"v":"5.5","fr":60,"layers":[]}')).toBe(true);
  expect(isLottieJson('{"v":5.5,"fr":60,"layers":[]}')).toBe(false);
});
