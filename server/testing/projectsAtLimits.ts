/*
 * Builds projects that lie just at a limit or, with a count one higher, just beyond it, and pairs
 * them with the refusal that follows. Each row makes its layers with the small helpers below and
 * joins them by `withLayers` or `withCompositions` over one shared `frame`; the rows about bytes
 * are then padded by `filled`. A separate builder makes projects full of small, different
 * pictures.
 */
import {
  type AnimatableProperty,
  type AnimationProject,
  animatableProperties,
  type Composition,
  createComposition,
  createCompositionInstanceLayer,
  createEffect,
  createLayer,
  createProject,
  type Layer,
  projectLimits,
  projectSize,
  type Track,
} from '#animation/document';
import type { PathPoint } from '#basics';
import type { PreservedSvgElement } from '#svg';

/** Something of which a project may have so much and not more. */
export interface ProjectLimit {
  /**
   * `build(most)` has to be accepted and `build(most + 1)` refused. Where a refusal tells the
   * count found, it is that of the second, such as 201 layers for a limit of 200.
   */
  most: number;
  /** A project with so much of it. */
  build(count: number): AnimationProject;
  /** What a project with one more is refused with. */
  refusal: string;
  /** Projects from before there was the limit are opened all the same. */
  opensBeyond?: true;
}

/**
 * Made once, when the module loads, so the projects built from it share one id.
 */
const frame = { ...createProject('Предел возможного'), duration: 60, fps: 60 };

/**
 * As the table is a Record of these names, a new entry in `projectLimits` doesn't compile until it
 * has a row or is excluded here. The two names added at the end have no entry of their own there.
 */
type Limited =
  Exclude<keyof typeof projectLimits, 'keysOfTrack' | 'shownPoints'> | 'levelsOfArtwork' | 'bytesWithPictures';

/** A row for each limit of a whole project: what lies just within it has to go every way that projects go. */
export const projectsAtLimits: Record<Limited, ProjectLimit> = {
  layers: {
    most: projectLimits.layers,
    build: (count) => withLayers(times(count, () => createLayer('star', frame))),
    refusal: 'до 200 слоёв, включая композиции (слоёв: 201)',
  },
  compositions: {
    most: projectLimits.compositions,
    // Each scene costs two layers, its star and the instance that shows it: 33 scenes make 66, so
    // the limit of 200 layers isn't met first.
    build: (count) => withCompositions(times(count, (k) => composition(`Сцена ${k}`, [createLayer('star', frame)]))),
    refusal: 'Допустимо до 32 композиций.',
  },
  effects: {
    most: projectLimits.effects,
    // Ten effects to a layer, the last layer taking what is left: 201 effects make 21 layers, the
    // last with one.
    build: (count) =>
      withLayers(
        times(Math.ceil(count / 10), (k) =>
          createLayer('star', frame, { effects: times(Math.min(10, count - k * 10), () => createEffect('tint')) }),
        ),
      ),
    refusal: '200 эффектов или 20 000 точек (эффектов: 201)',
  },
  keys: {
    most: projectLimits.keys,
    build: (count) => {
      // One track may hold only so many keys, so they are spread over as many properties as it
      // takes. Should there be too few properties, `slice` would give fewer tracks and the project
      // fewer keys than asked for.
      const { keysOfTrack } = projectLimits;
      const tracks = animatableProperties
        .slice(0, Math.ceil(count / keysOfTrack))
        .map((property, k) => [
          property,
          track(property, Math.min(keysOfTrack, count - k * keysOfTrack), 60 / keysOfTrack),
        ]);
      return withLayers([createLayer('star', frame, { tracks: Object.fromEntries(tracks) })]);
    },
    refusal: '200 эффектов или 20 000 точек (ключей: 20001)',
  },
  points: {
    most: projectLimits.points,
    // Expects a count of at least 10 000, as only the first path grows: 20 001 gives paths of 10
    // 001 and 10 000 points.
    build: (count) => withLayers([path(count - 10_000), path(10_000)]),
    refusal: '200 эффектов или 20 000 точек (точек: 20001)',
  },
  pointsWithCompositions: {
    most: projectLimits.pointsWithCompositions,
    // The composition holds 20 000 and 10 000 points and the project itself 10 000, which makes 40
    // 000; one more goes to the second path.
    build: (count) => withCompositions([composition('Рисунок', [path(20_000), path(count - 30_000)])], [path(10_000)]),
    refusal: '200 эффектов или 40 000 точек (точек: 40001)',
  },
  nesting: {
    most: projectLimits.nesting,
    build: (count) => {
      const inner = composition('1', [createLayer('star', frame)]);
      const scenes = [inner];
      // Each scene shows the one before it, so the last is the outermost. Only that one is put
      // into the project, which also keeps `withCompositions` from showing the inner ones again.
      while (scenes.length < count)
        scenes.push(composition(`${scenes.length + 1}`, [instance(scenes[scenes.length - 1])]));
      return withCompositions(scenes, [instance(scenes[scenes.length - 1])]);
    },
    refusal: 'Вложенность композиций ограничена 8 уровнями.',
  },
  drawnLayers: {
    most: projectLimits.drawnLayers,
    build: (count) => {
      // An instance counts along with the 99 stars that it shows, so ten of them draw 10 * (1 +
      // 99) = 1000 layers. What goes beyond is added as plain stars.
      const crowd = composition(
        'Толпа',
        times(99, () => createLayer('star', frame)),
      );
      const rest = times(count - 1000, () => createLayer('star', frame));
      return withCompositions([crowd], [...times(10, () => instance(crowd)), ...rest]);
    },
    refusal: 'Слишком много вложенных экземпляров композиции (лимит 1000).',
  },
  drawnPoints: {
    most: projectLimits.drawnPoints,
    build: (count) => {
      const drawing = composition('Рисунок', [path(20_000)]);
      // At 400 000 there are 20 copies and a path without points; at 400 001 that path has one.
      const copies = Math.floor(count / 20_000);
      return withCompositions([drawing], [path(count - copies * 20_000), ...times(copies, () => instance(drawing))]);
    },
    refusal: 'рисуют слишком много точек (лимит 400 000) (точек: 400001)',
    opensBeyond: true,
  },
  levelsOfArtwork: {
    most: 64,
    build(count) {
      let root: PreservedSvgElement = { tag: 'circle', attrs: { r: '4' }, children: [] };
      // The circle is the first level, so 64 levels are 63 groups around it. The `svg` element
      // outside them isn't counted.
      for (let level = 1; level < count; level++) root = { tag: 'g', attrs: {}, children: [root] };
      root = { tag: 'svg', attrs: { viewBox: '0 0 9 9' }, children: [root] };
      return withCompositions([
        composition('Рисунок', [createLayer('rectangle', frame, { svg: { root, width: 9, height: 9 } })]),
      ]);
    },
    refusal: 'В SVG слишком много элементов',
  },
  bytes: {
    most: projectLimits.bytes,
    // The 39 000 points with tangents and 5000 keys stay within their own limits, and the title
    // makes up the missing bytes.
    build: (count) =>
      filled(
        withCompositions(
          [composition('Рисунок', [path(20_000, 3), path(19_000, 3)])],
          [createLayer('star', frame, { tracks: { x: track('x', 5000, 1 / 100) } })],
        ),
        count,
      ),
    refusal: 'Удалите лишние слои или упростите рисунки (лишнее: 1 %)',
  },
  bytesWithPictures: {
    most: projectLimits.bytes,
    // Three pictures take about 7.8 million letters, and `k` makes them differ.
    build: (count) => filled(withLayers(times(3, (k) => photo(2_600_000, k))), count),
    refusal: 'Уменьшите размер или количество изображений (лишнее: 1 %)',
  },
};

/** A project with so many different pictures, 64 to a layer of artwork. */
export function projectWithPhotos(count: number): AnimationProject {
  // 130 pictures make three layers with 64, 64 and 2. `k * 64 + place` numbers them throughout, so
  // none repeats in another layer.
  const layers = times(Math.ceil(count / 64), (k) => {
    const children = times(Math.min(64, count - k * 64), (place): PreservedSvgElement => {
      const attrs = { href: photo(120, k * 64 + place).image?.source ?? '', width: '1', height: '1' };
      return { tag: 'image', attrs, children: [] };
    });
    const root: PreservedSvgElement = { tag: 'svg', attrs: { viewBox: '0 0 9 9' }, children };
    return createLayer('rectangle', frame, { id: `photos-${k}`, svg: { root, width: 9, height: 9 } });
  });
  return withLayers(layers);
}

/** A picture of one pixel whose text has about so many letters. */
function photo(characters: number, number: number): Layer {
  // All that follows counts as its pixels, since whoever publishes it leaves out the rest.
  const pixels = btoa(`\x7f\xff\xff\xffIDAT${1e9 + number}`);
  const start = `data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJ${pixels}`;
  // Cuts the length down until the part after the comma is a multiple of four letters, as base64
  // needs: for 120 that part would have 98, so two are dropped and the whole has 118.
  const rest = characters - start.length - ((characters - 'data:image/png;base64,'.length) % 4);
  return createLayer('rectangle', frame, { image: { source: start + 'A'.repeat(rest), width: 1, height: 1 } });
}

function times<Made>(count: number, make: (k: number) => Made): Made[] {
  // A negative count gives an empty list, which rows that subtract a fixed amount from theirs can
  // rely on.
  return Array.from({ length: Math.max(0, count) }, (_, k) => make(k));
}

const withLayers = (layers: Layer[]): AnimationProject => ({ ...frame, layers });

/** Each is shown on top of the other layers, unless one of those shows it. */
const withCompositions = (compositions: Composition[], layers: Layer[] = []): AnimationProject => ({
  ...frame,
  layers: layers.some(({ compositionId }) => compositionId) ? layers : [...layers, ...compositions.map(instance)],
  compositions,
});

const composition = (name: string, layers: Layer[]): Composition => ({ ...createComposition(frame, name), layers });

const instance = (shown: Composition): Layer => createCompositionInstanceLayer(frame, shown);

/** Keys with a curve of their own, which take the most room. */
function track(property: AnimatableProperty, count: number, seconds: number): Track {
  // The first key is at 0 and the last at `(count - 1) * seconds`: 5000 keys a hundredth of a
  // second apart end at 49.99, within the 60 seconds of `frame`.
  return times(count, (k) => ({
    id: crypto.randomUUID(),
    time: k * seconds,
    value: property === 'opacity' ? (k % 100) / 7 : 0.123456789 * (k % 100),
    easing: 'linear',
    bezier: [0.123456789, 0.23456789, 0.3456789, 0.456789],
  }));
}

/** A drawn line; `detail` gives its points tangents and digits. */
function path(count: number, detail = 0): Layer {
  const points = times(count, (k): PathPoint => {
    // It only matters whether `detail` is zero. Dividing by 7 gives most coordinates a long row of
    // digits, so that the points take more bytes.
    const x = detail ? k / 7 : k;
    return detail ? { x, y: -x, inX: x / 3, inY: x / 9, outX: x / 11, outY: x / 13 } : { x: k, y: k % 2 };
  });
  return createLayer('path', frame, { points, closed: false });
}

/** The project with a drawing on top whose title, which nobody sees, makes it just so large. */
function filled(project: AnimationProject, bytes: number): AnimationProject {
  const withTitle = (length: number): AnimationProject => {
    const title: PreservedSvgElement = { tag: 'title', attrs: {}, children: ['x'.repeat(length)] };
    const root: PreservedSvgElement = { tag: 'svg', attrs: { viewBox: '0 0 9 9' }, children: [title] };
    return {
      ...project,
      layers: [...project.layers, createLayer('rectangle', frame, { svg: { root, width: 9, height: 9 } })],
    };
  };
  // Measures the project with an empty title first, then adds one letter for each byte that is
  // missing. The project must not be larger than `bytes` already, since `repeat` throws on a
  // negative count.
  return withTitle(bytes - projectSize(withTitle(0)));
}
