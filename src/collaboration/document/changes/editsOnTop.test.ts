/*
 * Checks how an edit is joined with a newer version when both began from the same project.
 * `editsOnTop` gets that common base, the edited version and the newer one, and the expected
 * result keeps the work of both. The cases run from fields, keys and orders to changed durations,
 * ready motions, and layers that one side has grouped while the other worked on them. Where the
 * outcome should not depend on who was first, a test runs both ways round.
 */
import { expect, test } from 'vitest';
import {
  type AnimationProject,
  applyMotionPreset,
  createLayer,
  groupLayersIntoComposition,
  type Keyframe,
  type Layer,
  type LayerEffect,
  mapTracks,
  withDuration,
} from '#animation/document';
import { key, sharedStar, withLayer } from '../testing/sharedStar';
import { editsOnTop } from './editsOnTop';

const project = sharedStar();
const [star, box, instance] = project.layers;
/**
 * By the numbers below, `first` is at 0 seconds with value 0 and `second` at 0.5 with value 40.
 */
const [first, second] = star.tracks.x ?? [];
const added = (id: string) => createLayer('ellipse', project, { id });
const withLayers = (...layers: Layer[]): AnimationProject => ({ ...project, layers });
/**
 * Replaces all tracks of the star. A key that isn't passed counts as deleted by that side.
 */
const keyed = (...keys: ReturnType<typeof key>[]) => withLayer(project, 'star', { tracks: { x: keys } });
const [glow] = star.effects ?? [];
const withGlow = (change: Partial<LayerEffect>) => withLayer(project, 'star', { effects: [{ ...glow, ...change }] });
/**
 * Changes every layer of the first composition, the one with the ball, and leaves the film around
 * it alone.
 */
const inScene = (change: Partial<Layer>): AnimationProject => {
  const [scene] = project.compositions ?? [];
  return { ...project, compositions: [{ ...scene, layers: scene.layers.map((layer) => ({ ...layer, ...change })) }] };
};

// Each row has the edited version, the newer one and what must come out. Stretching from 3 to 6
// seconds doubles times: an own key at 1 goes to 2. Shortening to 1 second takes a key from 1.5 to
// 0.5. Keys with `_p_` in their id follow the layer: moving it by 9 turns 40 into 49, and half the
// opacity turns 100 into 50, while the key `own` keeps its 60. Trimming the end from 3 to 2 moves
// an exit from 2.5 and 3 to 1.5 and 2.
test.each<[string, AnimationProject, AnimationProject, object]>([
  [
    'another field of the same layer',
    withLayer(project, 'star', { x: 9, name: 'Комета' }),
    withLayer(project, 'star', { x: 5, y: 5 }),
    { layers: [{ x: 9, y: 5, name: 'Комета' }, box, instance] },
  ],
  [
    'another key of the same track',
    keyed(first, second, key('own', 0.75)),
    keyed(first, key('other', 0.25), { ...second, value: 7 }),
    {
      layers: [
        { tracks: { x: [first, key('other', 0.25), { ...second, value: 7 }, key('own', 0.75)] } },
        box,
        instance,
      ],
    },
  ],
  [
    'new layers above the same one',
    withLayers(star, added('own'), box, instance),
    withLayers(star, added('other'), box, instance, added('top')),
    { layers: ['star', 'other', 'own', 'box', 'instance', 'top'].map((id) => ({ id })) },
  ],
  [
    'another order of layers',
    withLayers(box, star, instance),
    withLayers(instance, star, added('other'), box),
    { layers: ['box', 'star', 'other', 'instance'].map((id) => ({ id })) },
  ],
  [
    'the deletion of a layer that is changed',
    withLayer(project, 'box', { x: 9 }),
    withLayers(star, instance),
    { layers: [star, { ...box, x: 9 }, instance] },
  ],
  [
    'a change of the layer that it deletes',
    withLayers(star, instance),
    withLayer(project, 'box', { x: 9 }),
    { layers: [star, { ...box, x: 9 }, instance] },
  ],
  [
    'work in the group that it deletes',
    withLayers(star, box),
    inScene({ x: 9 }),
    { layers: [star, box, instance], compositions: [{ layers: [{ id: 'ball', x: 9 }] }] },
  ],
  [
    'another frame rate than that of its keys',
    keyed(first, { ...second, value: 7 }, key('own', 0.75)),
    { ...project, fps: 24 },
    { fps: 24, layers: [{ tracks: { x: [first, { ...second, value: 7 }, key('own', 0.75)] } }, box, instance] },
  ],
  [
    'keys for the former frame rate',
    { ...project, fps: 24 },
    keyed({ ...first, value: 7 }, second),
    { fps: 24, layers: [{ tracks: { x: [{ ...first, value: 7 }, second] } }, box, instance] },
  ],
  [
    'a duration that stretches its keys',
    keyed(first, second, key('own', 1), key('late', 3)),
    withDuration(project, { fps: 60, duration: 6 }, project),
    {
      duration: 6,
      layers: [{ tracks: { x: [first, { ...second, time: 1 }, key('own', 2), key('late', 6)] } }, box, instance].map(
        (layer) => ({ ...layer, outPoint: 6 }),
      ),
      compositions: [{ duration: 6 }],
    },
  ],
  [
    'a duration that leaves everything at its time',
    keyed(first, second, key('own', 1)),
    withDuration(project, { fps: 60, duration: 6 }, project, 'stay'),
    { duration: 6, layers: [{ outPoint: 6, tracks: { x: [first, second, key('own', 1)] } }, {}, {}] },
  ],
  [
    'keys beyond the duration that it shortens',
    withDuration(project, { fps: 60, duration: 1 }, project),
    keyed(first, second, key('other', 1.5)),
    { duration: 1, layers: [{ tracks: { x: [first, { id: 'second' }, key('other', 0.5)] } }, {}, {}] },
  ],
  [
    'something longer that was pasted',
    keyed(first, second, key('own', 1)),
    { ...project, duration: 6 },
    { duration: 6, layers: [{ tracks: { x: [first, second, key('own', 1)] } }, box, instance] },
  ],
  [
    'a ready motion of what it moves and fades, beside own keys',
    withLayer(project, 'box', { x: box.x + 9, y: box.y + 9, opacity: 50, rotation: 3 }),
    withLayer(project, 'box', {
      tracks: {
        x: [key('start_p_slide', 0, 40), key('end_p_slide', 1, 60)],
        y: [key('own', 1, 60)],
        opacity: [key('full_p_fade', 1, 100)],
        scaleX: [key('large', 1, 2)],
      },
    }),
    {
      layers: [
        star,
        {
          x: box.x + 9,
          y: box.y + 9,
          opacity: 50,
          rotation: 3,
          tracks: {
            x: [key('start_p_slide', 0, 49), key('end_p_slide', 1, 69)],
            y: [key('own', 1, 60)],
            opacity: [key('full_p_fade', 1, 50)],
            scaleX: [key('large', 1, 2)],
          },
        },
        instance,
      ],
    },
  ],
  [
    'less of an effect that it sets in motion',
    withGlow({ tracks: { strength: [key('strong_p_glow', 0, 200), key('weak_p_glow', 1, 20)] } }),
    withGlow({ params: { ...glow.params, strength: 50 } }),
    { layers: [{ effects: [{ tracks: { strength: [{ value: 100 }, { value: 10 }] } }] }, box, instance] },
  ],
  [
    'an exit behind a motion that it moves as a whole',
    withLayer(project, 'star', {
      x: star.x + 9,
      tracks: { x: [first, second].map((each) => ({ ...each, value: each.value + 9 })) },
    }),
    keyed(first, second, key('end_p_exit', 1, 80)),
    { layers: [{ tracks: { x: [{ value: 9 }, { value: 49 }, key('end_p_exit', 1, 89)] } }, box, instance] },
  ],
  [
    'an exit of the layer that it trims',
    withLayer(project, 'box', { outPoint: 2 }),
    withLayer(project, 'box', { tracks: { x: [key('rest_p_fade-out', 2.5, 40), key('gone_p_fade-out', 3, 60)] } }),
    { layers: [star, { outPoint: 2, tracks: { x: [{ time: 1.5 }, { time: 2 }] } }, instance] },
  ],
  [
    'another value of a key that gets an easing',
    keyed({ ...first, easing: 'hold' }, second),
    keyed({ ...first, value: 7 }, second),
    { layers: [{ tracks: { x: [{ value: 7, easing: 'hold' }, second] } }, box, instance] },
  ],
])('an edit that began before %s had come stands on top of that', (_, edited, newer, expected) => {
  const merged = editsOnTop(project, edited, newer);
  // Objects need only the listed fields, but arrays must have the listed length. So an `{}` in a
  // row still demands that a layer is there.
  expect(merged).toMatchObject(expected);
  // The result is later than both sides, so it can't be taken for either of them.
  expect([merged.updatedAt > edited.updatedAt, merged.updatedAt > newer.updatedAt]).toEqual([true, true]);
});

// A moved exit alone must not be read as a stretch of the whole film.
test('keys stay at their time where a film gets longer in which only an exit has moved', () => {
  const [, still] = project.layers;
  // The film has just this layer, so no other key shows whether times were stretched or kept.
  const film = { ...project, layers: [applyMotionPreset(still, 'fade-out', project.duration)] };
  // The tracks of the preset are spread in, so that this side adds a key and deletes none.
  const edited = withLayer(film, 'box', { tracks: { ...film.layers[0].tracks, x: [key('own', 1)] } });
  const merged = editsOnTop(film, edited, withDuration(film, { fps: 60, duration: 6 }, film, 'stay'));
  // A stretch from 3 to 6 seconds would have put the key at 2.
  expect(merged).toMatchObject({ duration: 6, layers: [{ tracks: { x: [{ time: 1 }] } }] });
});

const longer = { fps: 60, duration: 6 };
const [scene] = project.compositions ?? [];
/**
 * The group as somebody leaves it who lengthens it by hand, with its layers lasting to the new
 * end.
 */
const longerScene = { ...scene, duration: 6, layers: scene.layers.map((layer) => ({ ...layer, outPoint: 6 })) };
// The group lasts 6 seconds in all three cases, so its length alone doesn't tell where the keys
// belong. Only where the film was stretched do 0.5 and 1.5 become 1 and 3.
test.each<[string, AnimationProject, number[]]>([
  ['alone got longer', { ...project, compositions: [longerScene] }, [0.5, 1.5]],
  ['was stretched with the film', withDuration(project, longer, project), [1, 3]],
  ['got more room with the film', withDuration(project, longer, project, 'stay'), [0.5, 1.5]],
])(
  'keys for a group in which nothing moved while it %s go with it, and what is new lasts to its end',
  (_, other, times) => {
    const [ball] = scene.layers;
    const keyedBall = { ...ball, tracks: { x: [key('one', 0.5), key('two', 1.5)] } };
    // Besides the keys there is a new layer made for the former length. It is expected to end at 6
    // as well, like the ball.
    const own = { ...project, compositions: [{ ...scene, layers: [keyedBall, added('new')] }] };
    for (const merged of [editsOnTop(project, own, other), editsOnTop(project, other, own)])
      expect(merged.compositions).toMatchObject([
        { duration: 6, layers: [{ outPoint: 6, tracks: { x: times.map((time) => ({ time })) } }, { outPoint: 6 }] },
      ]);
  },
);

test('a group that somebody plays faster does so at the pace of a film that was stretched meanwhile', () => {
  // `offset` and `repeat` stay the same in all versions, so `rate` is the one thing the two sides
  // disagree about.
  const played = (rate: number) =>
    withLayer(project, 'instance', { sourceTime: { offset: 2, rate, repeat: 'loop' as const } });
  const film = played(1.5);
  const stretched = withDuration(film, longer, film);
  // One side doubles the rate from 1.5 to 3, the other makes the film twice as long, which halves
  // the pace. Together that is 3 / 2 = 1.5. It equals the rate at the start, but neither edit was
  // lost.
  for (const merged of [editsOnTop(film, played(3), stretched), editsOnTop(film, stretched, played(3))])
    expect(merged).toMatchObject({ duration: 6, layers: [{}, {}, { sourceTime: { offset: 2, rate: 1.5 } }] });
});

/** The star and the box in a group whose places count from another corner. */
function grouped(from: AnimationProject, corner: number): AnimationProject {
  // Grouping appends its composition, so the one from the fixture stays first and the new one is
  // second. The tests below count on these places.
  const group = groupLayersIntoComposition(from, ['star', 'box']);
  const [scene, made] = group.project.compositions ?? [];
  // The keys need the same shift as the field `x`, as they hold places too. With a corner of -12 a
  // layer at 20 is written as 32.
  const layers = made.layers.map((layer) => ({
    ...layer,
    x: layer.x - corner,
    tracks: mapTracks(layer.tracks, (track) => track.map((each) => ({ ...each, value: each.value - corner }))),
  }));
  const [width, height] = [made.width - corner, made.height - corner];
  // The place of a layer is its centre. With -12 the group gets 12 wider and its centre goes 6 to
  // the left, so its left edge lies 12 further left. That makes up for the 12 added inside, and
  // nothing moves sideways on the screen.
  const shown = group.project.layers.map((layer) =>
    layer.id === group.layerId ? { ...layer, width, height, x: layer.x + corner / 2, y: layer.y + corner / 2 } : layer,
  );
  return { ...group.project, layers: shown, compositions: [scene, { ...made, width, height, layers }] };
}

// With 0 the group is just as grouping made it. With -12 the same layers have other numbers
// inside, so copying values from the film into the group without converting them would fail.
test.each([0, -12])('what was done to layers is in the group that they came into elsewhere, %d away', (corner) => {
  const moved = withLayer(withLayer(project, 'box', { x: 20, name: 'Коробка' }), 'star', {
    tracks: { x: [first, { ...second, value: 7 }, key('new', 0.75, 30)] },
  });
  const group = grouped(project, corner);
  // The expected result: the same edits made first and grouped afterwards.
  const done = grouped(moved, corner);
  for (const sides of [
    [moved, group],
    [group, moved],
  ]) {
    const { layers, compositions } = editsOnTop(project, sides[0], sides[1]);
    // The film itself must look as the grouping side left it, with the star and the box gone from
    // it.
    expect(layers).toEqual(group.layers);
    expect(compositions?.[1].layers).toEqual(done.compositions?.[1].layers);
  }
  // Both have made a group. The own one has the layers, with what was done in the other one.
  const both = editsOnTop(project, group, done);
  // The composition of the fixture has one layer and the own group two. The other group remains
  // but is empty, since a layer can't lie in both. Sorting makes the check independent of their
  // order.
  expect(both.compositions?.map(({ layers: { length } }) => length).sort()).toEqual([0, 1, 2]);
  // Found by id, because the two groups were made separately and their order in the result is not
  // what is tested.
  expect(both.compositions?.find(({ id }) => id === group.compositions?.[1].id)).toMatchObject({
    layers: done.compositions?.[1].layers ?? [],
  });
});

// The film goes to 30 frames a second while the group keeps 60. The key put at 0.75 seconds is
// frame 45 in the group, but would be 22.5 in the film. Rounding it at the rate of the film would
// shift it.
test('keys that were moved in another frame rate are where they were put, also in a group that has the former one', () => {
  const group = groupLayersIntoComposition(project, ['star']);
  const moved = { ...keyed(first, { ...second, time: 0.75 }), fps: 30 };
  for (const sides of [
    [group.project, moved],
    [moved, group.project],
  ]) {
    const { fps, compositions } = editsOnTop(project, sides[0], sides[1]);
    const made = compositions?.find(({ id }) => id === group.compositionId);
    expect([fps, made?.fps, made?.layers[0].tracks.x?.map(({ time }) => time)]).toEqual([30, 60, [first.time, 0.75]]);
  }
});

// A row has the common base, what the other side did to the star before grouping it, and how far
// it moved the group afterwards. The keys of this side were made in the film, and must show at the
// same place although the group counts from its own corner.
test.each<[string, AnimationProject, Partial<Layer>, number]>([
  ['was moved', project, { x: 290, y: 200 }, 0],
  ['lost its keys beyond the frame', project, { x: -200, y: 600, tracks: {} }, 0],
  ['lay beyond the frame', withLayer(project, 'star', { x: -100, y: -150 }), {}, 40],
])('keys for a layer that %s and was grouped alone lie where they were made', (_, base, done, groupMove) => {
  const own = withLayer(base, 'star', {
    tracks: { x: [first, second, key('own', 0.75, 30)], y: [key('down', 0.75, 70)] },
  });
  // The group is made after the star was changed, so its frame may lie elsewhere than one made
  // from the base.
  const alone = groupLayersIntoComposition(withLayer(base, 'star', done), ['star']);
  // Groups the star once more inside its group. The keys then have to be carried through two
  // compositions.
  const again = groupLayersIntoComposition(alone.project, ['star'], alone.compositionId);
  for (const { project: made, compositionId } of [alone, again]) {
    const { x } = made.layers[0];
    // Moves the outer group in both cases, by its id from the first grouping.
    const other = withLayer(made, alone.layerId, { x: x + groupMove });
    for (const sides of [
      [own, other],
      [other, own],
    ]) {
      const joined = editsOnTop(base, sides[0], sides[1]);
      const corner = joined.layers[0];
      const inGroup = joined.compositions?.find(({ id }) => id === compositionId)?.layers[0];
      // A missing track or key gives `NaN`, which equals none of the expected numbers, so a lost
      // key fails the test.
      const placeOf = (track: readonly Keyframe[] = [], id: string) =>
        track.find((each) => each.id === id)?.value ?? NaN;
      // The centre less half the size is the corner of the group, and the value inside is added to
      // it. In the last row the key made at 30 shows at 70, because the group was moved by 40;
      // vertically it stays at 70. For the nested group only the outer corner is added, so this
      // counts on the inner one starting at that same corner.
      expect([
        corner.x - corner.width / 2 + placeOf(inGroup?.tracks.x, 'own'),
        corner.y - corner.height / 2 + placeOf(inGroup?.tracks.y, 'down'),
      ]).toEqual([30 + groupMove, 70]);
    }
  }
});
