/*
 * Checks how a project changes when its composition gets another duration or size. The tests build
 * small projects, resize them and compare fields or, where only the outcome counts, drawn pictures
 * and positions at matching times. With 'stretch' a moment moves in proportion to the duration;
 * with 'stay' it keeps its second. Compositions shown inside others get most of the attention,
 * since one of them may be shown in several places whose timing must not disturb each other.
 */
import { describe, expect, test } from 'vitest';
import {
  type AnimationProject,
  compositionAsProject,
  createComposition,
  createLayer,
  createProject,
  evaluateScene,
  groupLayersIntoComposition,
  insertCompositionInstance,
  type Layer,
  layerBounds,
  parseProjectFile,
  projectToSvg,
  setKeyframe,
  withLayerEnd,
} from '#animation/document';
import { applyCompositionSettings } from './applyCompositionSettings';

/**
 * Many times below count on these 3 s and 60 FPS: 1.5 is the middle and 1 / 60 is one frame.
 */
const project = { ...createProject(), duration: 3, fps: 60 };
/**
 * The duration is left out, as it is what the tests vary.
 */
const { title, width, height, fps, background } = project;

test('keys, starts and ends stretch with the duration; layers end with the composition if they did before', () => {
  // Given no end of its own, this star lasts as long as the composition and must go on doing so: 3
  // s become 6. The late one ends 0.05 s before the end, and its 2.95 becomes 5.9.
  const whole = setKeyframe(createLayer('star', project), 'x', 1.5, 7, 'linear');
  const late = createLayer('star', project, { inPoint: 2.9, outPoint: 2.95 });
  const resized = (duration: number) =>
    applyCompositionSettings({ ...project, layers: [whole, late] }, { title, width, height, fps, background, duration })
      .layers;
  expect(resized(6)).toMatchObject([
    { outPoint: 6, tracks: { x: [{ time: 3 }] } },
    { inPoint: 5.8, outPoint: 5.9 },
  ]);
  expect(resized(1.5)).toMatchObject([{ tracks: { x: [{ time: 0.75 }] } }, { inPoint: 1.45, outPoint: 1.475 }]);
});

test('a film that isn’t stretched ends earlier or later, and its scenes stay at their times', () => {
  const scene = (id: string, inPoint: number, outPoint: number) =>
    withLayerEnd(createLayer('star', project, { id, inPoint }), outPoint, project);
  // Spans the whole film, so it has to be prolonged along with the last scene, although it is
  // locked.
  const ground = { ...createLayer('rectangle', project, { id: 'ground' }), locked: true };
  const layers = [ground, scene('first', 0, 1), scene('second', 1, 2), scene('dropped', 2, 3)];
  // The key at 1.5 s lies within 'second' but outside the spans of 'first' and 'dropped', so keys
  // out of sight are covered, too.
  const film = { ...project, layers: layers.map((layer) => setKeyframe(layer, 'x', 1.5, 7, 'linear')) };
  const resize = (duration: number, from = film) =>
    applyCompositionSettings(from, { ...from, duration }, false, from, 'stay');
  const shownAt = (shown: AnimationProject, time: number) =>
    evaluateScene(shown)
      .at(time)
      .map(({ pose }) => pose.id);

  const shorter = resize(2);
  expect(() => parseProjectFile(JSON.stringify(shorter))).not.toThrow();
  // At 1 s one scene follows another, where a shift by a single frame would show. 2 - 1 / 60 is
  // the last frame of the shorter film.
  for (const time of [0.9, 1, 1.5, 2 - 1 / 60]) expect(projectToSvg(shorter, time)).toBe(projectToSvg(film, time));
  // The very end still shows 'second'. The scene that began at 2 s in the longer film is gone.
  expect(shownAt(shorter, 2)).toEqual(['ground', 'second']);
  const longer = resize(4);
  for (const time of [0.9, 1, 2, 3]) expect(projectToSvg(longer, time)).toBe(projectToSvg(film, time));
  // 3.5 s lies beyond the old end at 3, so the last scene must have been prolonged, while 'second'
  // must not come back.
  expect(shownAt(longer, 3.5)).toEqual(['ground', 'dropped']);
});

/**
 * The stars stand at 0, 100 and 200, so that the pictures tell the scenes apart.
 */
const scenes = ['one', 'two', 'three'].map((id, k) => {
  const scene = { ...createComposition({ ...project, duration: 2 }, id), id };
  return { ...scene, layers: [createLayer('star', scene, { id: `star of ${id}`, x: 100 * k })] };
});
/** A film of six seconds whose scenes are compositions of two. */
const filmOf = (...ids: string[]): AnimationProject => {
  const film: AnimationProject = { ...project, duration: 6, compositions: scenes };
  // The id at index k starts at 2 * k, so three of them fill the 6 s. Without ids the film stays
  // empty, which is enough for the frame of `upright`.
  return ids.reduce((shown, id, k) => insertCompositionInstance(shown, id, null, 2 * k), film);
};
const slow = filmOf('one', 'two', 'three');
const upright = { ...createComposition(filmOf(), 'Вертикально'), layers: filmOf('one', 'three').layers };

// The last column tells how times change. In the row that shows 'one' first and last, what the
// last showing gains must not alter the first; the same goes for the version that shares its
// scenes.
test.each<[string, AnimationProject, 'stay' | 'stretch']>([
  ['a composition', filmOf('one', 'two', 'three'), 'stay'],
  ['the first one again', filmOf('one', 'two', 'one'), 'stay'],
  [
    'one of a group',
    groupLayersIntoComposition(
      slow,
      slow.layers.map(({ id }) => id),
    ).project,
    'stay',
  ],
  ['also in another version', { ...slow, compositions: [...scenes, upright] }, 'stay'],
  [
    'slower than the rest',
    { ...slow, layers: slow.layers.map((layer) => ({ ...layer, sourceTime: { ...at(1), rate: 0.5 } })) },
    'stretch',
  ],
])('a film whose last scene is %s doesn’t end in an empty picture when it gets longer', (_, film, times) => {
  const resize = (from: AnimationProject, duration: number) =>
    applyCompositionSettings(from, { title, width, height, fps, background, duration }, false, from, times);
  const last = projectToSvg(film, 6 - 1 / 60);
  const longer = resize(film, 8);
  expect(projectToSvg(longer, 8 - 1 / 60)).toBe(last);
  // Also after a way back, on which the scene keeps what it got.
  expect(projectToSvg(resize(resize(longer, 6), 10), 10 - 1 / 60)).toBe(last);
  // With 'stay' the seconds remain as listed. With 'stretch' they grow with the film: 1.9 of 6 s
  // becomes 1.9 * 8 / 6, about 2.53, in one of 8 s.
  const picturesOf = (shown: AnimationProject) =>
    [0, 1.9, 2, 3.5, 4, 5.9].map((time) => projectToSvg(shown, (time * (times === 'stay' ? 6 : shown.duration)) / 6));
  expect(picturesOf(longer)).toEqual(picturesOf(film));
  // The upright version shows 'three' as well, so lengthening the main film must leave its
  // pictures alone.
  if (film.compositions?.includes(upright))
    expect(picturesOf(compositionAsProject(longer, upright.id))).toEqual(
      picturesOf(compositionAsProject(film, upright.id)),
    );
});

test('layers stay where they are on a canvas of another size, or fit into it with all their keys', () => {
  const post = { ...project, width: 1080, height: 1920 };
  const star = setKeyframe(createLayer('star', post, { x: 540, y: 960 }), 'x', 1, 1080, 'linear');
  // The scale is the smaller of 540 / 1080 and 480 / 1920, so 0.25. The middle goes to 270 and
  // 240, and the key at 1080 to 270 + (1080 - 540) * 0.25 = 405.
  const resize = (fitsLayers: boolean) =>
    applyCompositionSettings({ ...post, layers: [star] }, { ...post, width: 540, height: 480 }, fitsLayers).layers[0];
  expect(resize(false)).toEqual(star);
  expect(resize(true)).toMatchObject({
    x: 270,
    y: 240,
    scaleX: star.scaleX / 4,
    scaleY: star.scaleY / 4,
    width: star.width,
    tracks: { x: [{ time: 1, value: 405 }] },
  });
});

describe('the ground of a picture that fits into another format', () => {
  const square = { ...project, width: 1080, height: 1080 };
  const [story, landscape] = [
    { ...square, height: 1920 },
    { ...square, width: 1920 },
  ];
  // By default it covers the square frame exactly; `fields` vary it into other grounds or into
  // layers that don't count as one.
  const ground = (fields: Partial<Layer> = {}) =>
    createLayer('rectangle', square, { x: 540, y: 540, width: 1080, height: 1080, cornerRadius: 0, ...fields });
  // Takes the layer through the formats in turn, each step starting from the result of the one
  // before.
  function resize(layer: Layer, ...formats: AnimationProject[]): Layer {
    let shown = { ...square, layers: [layer] };
    for (const format of formats) {
      // Something else has changed since, so that the way back isn't remembered.
      const [ground] = applyCompositionSettings(shown, format, true).layers;
      shown = { ...format, layers: [{ ...ground, name: `${ground.name}!` }] };
    }
    return shown.layers[0];
  }

  test.each<[string, Layer, number]>([
    ['of a colour', ground(), 0],
    ['that fades in', setKeyframe(ground(), 'opacity', 1, 0, 'linear'), 0],
    ['with another anchor', ground({ anchorX: 540, anchorY: -540, x: 1080, y: 0 }), 0],
    ['that is mirrored', ground({ scaleX: -2, width: 540 }), 0],
    ['whose round corners lie outside', ground({ width: 1180, height: 1180, cornerRadius: 24 }), 24],
  ])('%s covers all of it, and no more than it must', (_, layer, corner) => {
    // The scale is 1 here and the bars are (1920 - 1080) / 2 = 420 high, so a height of 1080 grows
    // to 1920. Round corners of 24 must stay outside, which makes it reach 24 beyond both ends.
    const tall = layerBounds(resize(layer, story));
    expect([tall.minY, tall.maxY]).toEqual([expect.closeTo(-corner), expect.closeTo(1920 + corner)]);
    expect(tall.maxX - tall.minX).toBeCloseTo(layer.width * Math.abs(layer.scaleX));
    // What the ground gains adds up over many formats. After eight, ending in the landscape one,
    // it may leave no gap but must not have grown far beyond the frame.
    const later = resize(layer, story, landscape, story, landscape, story, landscape, story, landscape);
    const { minX, maxX, minY, maxY } = layerBounds(later);
    // These are the gaps at the four edges, negative where the ground reaches beyond.
    expect(Math.max(minX, minY, 1920 - maxX, 1080 - maxY)).toBeLessThan(0.01);
    expect(Math.max(maxX - minX - 1920, maxY - minY - 1080)).toBeLessThan(110);
  });

  // These are placed like other layers, without growing behind the bars. The scale is 1, so sizes
  // stay and y moves from 540 to the new middle at 960. A width of 1000 leaves 40 bare at each
  // side, too much for a ground.
  test.each<[string, Layer]>([
    ['a photo', ground({ image: { source: 'data:image/png;base64,', width: 1, height: 1 } })],
    ['cut out', ground({ clips: [{ width: 1, height: 1, shapes: [] }] })],
    ['turned', ground({ rotation: 90 })],
    ['moved by keys', setKeyframe(ground(), 'scaleX', 1, 2, 'linear')],
    ['without a colour', ground({ fill: 'none' })],
    ['smaller than the frame', ground({ width: 1000 })],
    ['a star', { ...ground(), kind: 'star' }],
  ])('stays as it is when it is %s', (_, layer) => {
    expect(resize(layer, story)).toMatchObject({
      width: layer.width,
      height: 1080,
      x: 540,
      y: 960,
      scaleX: 1,
      scaleY: 1,
    });
  });
});

test('a project whose layers grow with a canvas that gets huge can be opened again', () => {
  const icon = { ...project, width: 64, height: 64 };
  // The scale is 4096 / 64 = 64, so x would become 2048 + (2000 - 32) * 64 = 128000. Fitting
  // clamps values and keys to their ranges, and the result must still parse.
  const far = setKeyframe(createLayer('star', icon, { x: 2000, scaleX: 3, scaleY: -3 }), 'y', 1, -2000, 'linear');
  const grown = applyCompositionSettings({ ...icon, layers: [far] }, { ...icon, width: 4096, height: 4096 }, true);
  expect(() => parseProjectFile(JSON.stringify(grown))).not.toThrow();
});

describe('what a group holds', () => {
  const star = setKeyframe(createLayer('star', project, { id: 'star' }), 'x', 1.5, 7, 'linear');
  const inner = groupLayersIntoComposition({ ...project, layers: [star] }, ['star']);
  // The main composition shows the outer group, which shows the inner one, which holds the star. A
  // change of duration has to pass through both to reach its key.
  const outer = groupLayersIntoComposition(inner.project, [inner.layerId]);
  // Doubles the duration of the opened composition, the main one for null, and returns the
  // project's compositions. The tests look at the first, which holds the star.
  const lengthen = (whole: AnimationProject, openedId: string | null = null) => {
    const view = compositionAsProject(whole, openedId);
    const settings = { title, width, height, fps, background, duration: 6 };
    return applyCompositionSettings(view, settings, false, whole).compositions;
  };
  const changeInstance = (change: Partial<Layer>) => ({
    ...outer.project,
    layers: outer.project.layers.map((layer) => ({ ...layer, ...change })),
  });
  const stretched = { duration: 6, layers: [{ outPoint: 6, tracks: { x: [{ time: 3 }] } }] };
  const asBefore = { duration: 3, layers: [{ outPoint: 3, tracks: { x: [{ time: 1.5 }] } }] };

  // An instance that plays once at normal speed takes its content along, even when it starts late
  // or is cut. One with another speed or a repeat leaves the content at 3 s.
  test.each([
    ['stretches with everything else, also in a group of groups', outer.project, stretched],
    ['stretches when only its end shows', changeInstance({ inPoint: 1, sourceTime: at(1) }), stretched],
    ['stretches when it begins later, as a scene', changeInstance({ inPoint: 1 }), stretched],
    ['keeps its time at another speed', changeInstance({ sourceTime: { ...at(0), rate: 2 } }), asBefore],
    ['keeps its time when it repeats', changeInstance({ sourceTime: { ...at(0), repeat: 'loop' } }), asBefore],
  ])('%s', (_, whole, expected) => expect(lengthen(whole)?.[0]).toMatchObject(expected));

  test.each([
    ['when its start was cut off', { inPoint: 1, sourceTime: at(1) }],
    ['as a later scene', { inPoint: 1 }],
    ['as a later scene whose start was cut off', { inPoint: 1, sourceTime: at(0.5) }],
  ])('shows the same in twice the time %s', (_, change) => {
    const before = changeInstance(change);
    const longer = applyCompositionSettings(before, { title, width, height, fps, background, duration: 6 });
    // A moment of the 3 s film lies at twice its time in the one of 6 s: 2.9 is compared with 5.8.
    for (const time of [0.5, 1, 1.25, 2.9]) expect(projectToSvg(longer, 2 * time)).toBe(projectToSvg(before, time));
  });

  test.each<[string, Partial<Layer>]>([
    ['backwards', { sourceTime: { offset: 3 - 1 / 60, rate: -1, repeat: 'once' } }],
    ['slowly, as a later scene', { inPoint: 1, sourceTime: { ...at(0.5), rate: 0.5 } }],
    ['again and again', { sourceTime: { ...at(1), rate: 2, repeat: 'loop' } }],
    ['there and back', { sourceTime: { ...at(0), rate: 4, repeat: 'ping-pong' } }],
    ['at two speeds at once', {}],
  ])('shows the same in twice and in half the time, and as before on the way back, when it plays %s', (_, change) => {
    // With the key at 1.5 s the star goes from 400 to 7 and on to 100, so its place tells which
    // moment is shown.
    const moving = setKeyframe(setKeyframe(star, 'x', 0, 400, 'linear'), 'x', 3, 100, 'linear');
    const { project: grouped, compositionId } = groupLayersIntoComposition({ ...project, layers: [moving] }, ['star']);
    const [group] = grouped.layers;
    // Shows the same composition at half speed beside the varied layer, so that no one stretching
    // of the content suits both. This is why the last row needs no change of its own.
    const slowGroup = { ...group, id: 'slow', sourceTime: { ...at(0), rate: 0.5 } };
    const film = { ...grouped, layers: [slowGroup, { ...group, ...change }] };
    const resize = (from: AnimationProject, duration: number) =>
      applyCompositionSettings(from, { title, width, height, fps, background, duration });
    // Asks at the same share of the duration: 0.5 of 3 s becomes 1 of 6 s.
    const placesIn = (shown: AnimationProject) =>
      [0, 0.5, 1, 2.9].map((time) => xOf(shown, compositionId, (time / 3) * shown.duration));
    const before = placesIn(film);
    for (const growth of [2, 0.5, 1.7]) {
      const other = resize(film, 3 * growth);
      placesIn(other).forEach((places, k) => {
        // A later scene isn't shown at 0 or 0.5 s, so the number of places must match before they
        // can be compared one by one.
        expect(places).toHaveLength(before[k].length);
        // Where it turns back, a frame is longer or shorter, too.
        for (const [place, x] of places.entries()) expect(Math.abs(x - before[k][place])).toBeLessThan(8);
      });
      // In the last frame both layers must still show something, however the duration has changed.
      expect(xOf(other, compositionId, other.duration - 1 / 60)).toHaveLength(2);
      // Exact here, unlike the tolerance above: returning to 3 s must not leave rounding behind.
      expect(placesIn(resize(other, 3))).toEqual(before);
    }
  });

  // Opening the outer group and lengthening it stretches the inner one, until the main composition
  // shows that as well: its showing there has not become longer.
  test('keeps its time while another composition shows it, too', () => {
    expect(lengthen(outer.project, outer.compositionId)?.[0]).toMatchObject(stretched);
    const shared = insertCompositionInstance(outer.project, inner.compositionId, null);
    expect(lengthen(shared, outer.compositionId)?.[0]).toMatchObject(asBefore);
    // Such as the upright version of a film. A group that was left behind is none.
    const version = (name: string) => {
      // Both calls build the same project but for the name of the added composition, which nothing
      // shows. The name alone decides whether it counts as a version or as a leftover group.
      const compositions = [...(outer.project.compositions ?? []), createComposition(project, name)];
      const id = compositions.at(-1)?.id ?? '';
      return insertCompositionInstance({ ...outer.project, compositions }, inner.compositionId, id);
    };
    expect(lengthen(version('Вертикально'))?.[0]).toMatchObject(asBefore);
    expect(lengthen(version('Группа 9'))?.[0]).toMatchObject(stretched);
  });
});

/** Where the layers lie that each layer shows of a composition. */
function xOf(shown: AnimationProject, id: string, time: number): number[] {
  const nodes = evaluateScene(shown).at(time);
  // Gives one number for each child of a matching layer. As the group above holds a single star,
  // the length also tells how many layers show it.
  return nodes.flatMap(({ source, children = [] }) => (source?.id === id ? children.map(({ pose }) => pose.x) : []));
}

/**
 * A function declaration, since the tables above call it while they are being built; a const down
 * here would not be initialised yet.
 */
function at(offset: number) {
  return { offset, rate: 1, repeat: 'once' } as const;
}
