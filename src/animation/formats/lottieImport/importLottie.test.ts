/*
 * Builds small Lottie documents out of literal parts and holds the importer to four measures: the
 * picture that lottie-web draws, the exact tracks and times, the exact refusal messages, and files
 * of the studio's own writers read back in. The helpers at the top nest into each other, from
 * properties to shapes, groups, layers and whole documents. Unless a case says otherwise, a
 * document is 120 × 100 and runs 60 frames at 30 a second, which is 2 seconds.
 */
import { gzipSync, strToU8 } from 'fflate';
import { afterAll, expect, test } from 'vitest';
import {
  type AnimationProject,
  applyMotionPreset,
  createLayer,
  createProject,
  groupLayersIntoComposition,
  type Layer,
  layerPoseAt,
  motionPresets,
  projectToSvg,
} from '#animation/document';
import { writeLottie } from '../lottie/writeLottie';
import { packSticker } from '../stickers/packSticker';
import { openPlayerPage } from '../testing/openPlayerPage';
import { emptyScene, linearGradient, shape, stop } from '../testing/vectorScenes';
import '../texts';
import { importLottie } from './importLottie';
import { refusedFileText } from './refusedFileText';

/**
 * One browser page serves all comparisons and the saving test, so it opens before any test and
 * closes after the last.
 */
const page = await openPlayerPage();
afterAll(() => page.close());

/** A static property. */
const at = (k: unknown) => ({ a: 0, k });
/**
 * One handle entry serves every component, since the reader falls back to entry 0 where a list is
 * shorter.
 */
const ease = { o: { x: [0.6], y: [0.1] }, i: { x: [0.2], y: [1] } };
const moving = (...keys: object[]) => ({ a: 1, k: keys });

const rect = { ty: 'rc', d: 1, s: at([60, 30]), p: at([0, 0]), r: at(6) };
const fill = { ty: 'fl', c: at([0.2, 0.7, 0.3, 1]), o: at(80), bm: 0 };
const stroke = { ty: 'st', c: at([0, 0, 0.4, 1]), o: at(100), w: at(4), lc: 2, lj: 2 };
const transform = (more: object = {}) => ({
  ty: 'tr',
  p: at([0, 0]),
  a: at([0, 0]),
  s: at([100, 100]),
  r: at(0),
  o: at(100),
  sk: at(0),
  sa: at(0),
  ...more,
});
/**
 * Only a transform has `sk`, so a group whose last item lacks it gets a resting transform at its
 * end: `group(rect, fill)` becomes rect, fill, transform. Calling it with no items would throw, as
 * `in` needs an object.
 */
const group = (...it: object[]) => ({ ty: 'gr', it: 'sk' in it[it.length - 1] ? it : [...it, transform()], bm: 0 });
const trianglePath = (size: number) => ({
  v: [
    [-size, size],
    [0, -size],
    [size, size],
  ],
  i: [
    [0, 0],
    [-9, 0],
    [0, 0],
  ],
  o: [
    [0, 0],
    [9, 0],
    [0, 0],
  ],
});
const triangle = (size: number) => ({ ty: 'sh', ks: at({ ...trianglePath(size), c: true }) });

/**
 * Both keys hold the same path and neither says `c`, so whether the contour is closed can come
 * only from the `closed` of the shape around them.
 */
const openKeys = [
  { t: 0, s: [trianglePath(30)], ...ease },
  { t: 30, s: [trianglePath(30)] },
];
const point = { ty: 'sh', ks: at({ c: true, v: [[20, 10]], i: [[0, 0]], o: [[0, 0]] }) };
/**
 * The heights 40 and -40 are far outside an ordinary easing. They do no harm in the keys below,
 * because that segment goes from 30 to 30 and any curve between equal values is flat.
 */
const wild = { o: { x: [0.3], y: [40] }, i: { x: [0.7], y: [-40] } };
const restingKeys = [
  { t: 0, s: [30], ...wild },
  { t: 20, s: [30], ...ease },
  { t: 50, s: [80] },
];

/**
 * The position [60, 50] is the middle of the default frame, so shapes drawn around their own zero
 * stay in view.
 */
const shapes = (...items: object[]) => ({
  ty: 4,
  nm: 'Shapes',
  ip: 0,
  op: 60,
  st: 0,
  ks: { p: at([60, 50]) },
  shapes: items,
});
const lottie = (layers: unknown, more: object = {}) => ({
  v: '5.7.0',
  fr: 30,
  ip: 0,
  op: 60,
  w: 120,
  h: 100,
  layers,
  ...more,
});

/** The third is the colour, the seventh the opacity; the last one has no value. */
const fillSettings = [
  ...[0, 0, [0.9, 0.2, 0.1, 1], 0, 0, 0, 1].map((k) => ({ ty: Array.isArray(k) ? 2 : 0, v: at(k) })),
  { ty: 6, v: 0 },
];

/**
 * The first key lies before frame 0 and the last one after frame 60, so both curves have to be
 * cut. The first is entered halfway, at 20 of its 40 frames, and the second is left after 40 of
 * its 70 frames.
 */
const turning = moving({ t: -20, s: [0], ...ease }, { t: 20, s: [90], ...ease }, { t: 90, s: [-40] });

// Each row is a title and a document that must import without errors and then match lottie-web on
// several frames.
test.each([
  ['a group with stroke and fill', lottie([shapes(group(rect, stroke, fill))])],
  ['a path with a hole', lottie([shapes(group(triangle(40), { ...triangle(15), d: 3 }, { ...fill, r: 2 }))])],
  [
    'groups that share a fill of the layer',
    lottie([shapes(group(rect, transform({ r: at(30) })), group(triangle(20)), fill)]),
  ],
  [
    'a rounded star',
    lottie([
      shapes(
        group(
          {
            ty: 'sr',
            sy: 1,
            pt: at(5),
            p: at([4, 2]),
            r: at(10),
            or: at(40),
            os: at(30),
            ir: at(20),
            is: at(50),
          },
          fill,
        ),
      ),
    ]),
  ],
  [
    'a skewed group of half the opacity',
    lottie([shapes(group(rect, fill, transform({ sk: at(25), sa: at(40), o: at(50) })))]),
  ],
  [
    'a radial gradient with a highlight',
    lottie([
      shapes(
        group(rect, {
          ty: 'gf',
          t: 2,
          o: at(90),
          s: at([0, 0]),
          e: at([40, 0]),
          h: at(40),
          a: at(30),
          g: { p: 2, k: at([0, 1, 0, 0, 1, 0, 0, 1, 0, 1, 1, 0.2]) },
        }),
      ),
    ]),
  ],
  [
    'keys beyond both ends of the timeline',
    lottie([{ ...shapes(group(rect, fill)), ks: { p: at([60, 50]), r: turning } }]),
  ],
  [
    'a child that turns within a parent of another scale',
    lottie([
      { ...shapes(group(rect, fill)), ind: 1, parent: 2, ks: { p: at([20, 10]), r: turning, s: at([80, 120]) } },
      { ty: 3, ind: 2, ip: 0, op: 60, ks: { p: at([50, 50]), s: at([60, 60]), r: at(15), a: at([5, 5]) } },
    ]),
  ],
  [
    'a precomposition that starts in its middle and ends early',
    lottie([{ ty: 0, refId: 'inner', w: 120, h: 100, ip: 5, op: 41, st: -10, ks: { o: at(70), p: at([10, 0]) } }], {
      assets: [{ id: 'inner', layers: [{ ...shapes(group(rect, fill)), ks: { p: at([60, 50]), r: turning } }] }],
    }),
  ],
  [
    'an old path that its shape closes, whose keys never change it',
    lottie([shapes(group({ ...triangle(30), closed: true, ks: moving(...openKeys) }, stroke))], { v: '4.4.0' }),
  ],
  [
    'overlapping paths, whatever direction the file gives them',
    lottie([shapes(group(triangle(40), { ...triangle(15), d: 3 }, fill))]),
  ],
  ['a closed contour of one point', lottie([shapes(group(point, { ...stroke, w: at(20) }), group(rect, fill))])],
  [
    'a precomposition that ends before its layer',
    lottie(
      [{ ty: 0, refId: 'inner', w: 120, h: 100, ip: 0, op: 60, st: 0, ks: {} }, shapes(group(triangle(20), fill))],
      {
        assets: [{ id: 'inner', layers: [{ ...shapes(group(rect, fill)), op: 40 }] }],
      },
    ),
  ],
  [
    'a precomposition of minutes, of which a second shows',
    lottie([{ ty: 0, refId: 'inner', w: 120, h: 100, ip: 0, op: 60, st: 0, ks: {} }], {
      fr: 30.0003,
      assets: [{ id: 'inner', layers: [{ ...shapes(group(rect, fill)), op: 9000 }] }],
    }),
  ],
  [
    'a fill by an effect, whose settings have no names',
    lottie([{ ...shapes(group(rect, fill)), ef: [{ ty: 21, ef: fillSettings }] }]),
  ],
  [
    'an easing out of range on a value that rests',
    lottie([{ ...shapes(group(rect, fill)), ks: { p: at([60, 50]), r: moving(...restingKeys) } }]),
  ],
])('%s looks as in lottie-web', async (_, document) => {
  const { project, errors } = importLottie(JSON.stringify(document));
  // Checked before the project, so that a refused document shows its reasons in the failure and
  // not just a missing project.
  expect(errors).toEqual([]);
  if (!project) throw new Error('Nothing was imported.');
  // Frames 0 and 59 are the two ends of the timeline. Frame 40 is also the first one on which a
  // layer with `op: 40` is gone, which tests that the end is exclusive. The studio takes seconds,
  // hence `frame / 30`, while lottie-web takes the frame itself.
  for (const frame of [0, 13, 40, 59]) {
    const { mean, area } = await page.compareLottieWeb(
      projectToSvg(project, frame / 30),
      JSON.stringify(document),
      frame,
    );
    // The mean covers the whole picture and would hardly notice one small misplaced shape, so the
    // limit on an area stands beside it.
    expect(mean, `the mean difference on frame ${frame}`).toBeLessThan(1);
    expect(area, `the difference of an area on frame ${frame}`).toBeLessThan(8);
  }
});

test('keys come over with their times, values and curves', () => {
  // Frames 0, 15 and 30 become 0, 0.5 and 1 second. The middle key has `h: 1`, so it must come
  // over as a hold, without a curve.
  const x = moving({ t: 0, s: [10], ...ease }, { t: 15, s: [50], h: 1 }, { t: 30, s: [80] });
  // With `s: true` the position is split, and x and y are properties of their own; only x has keys
  // here.
  const layer = { ...shapes(group(rect, fill)), ks: { p: { s: true, x, y: at(50) } } };
  const track = importLottie(JSON.stringify(lottie([layer]))).project?.layers[0].tracks.x;
  expect(track).toMatchObject([
    { time: 0, value: 10, easing: 'linear', bezier: [0.6, 0.1, 0.2, 1] },
    { time: 0.5, value: 50, easing: 'hold' },
    { time: 1, value: 80 },
  ]);
});

test('29.97 frames a second become 30, and everything keeps its seconds', () => {
  // Half a second is frame 14.985, and dividing by the file's own 29.97 gives 0.5 again. Only the
  // project's rate is rounded, not the times.
  const frames = (seconds: number) => seconds * 29.97;
  const r = moving({ t: frames(0.5), s: [0] }, { t: frames(1.5), s: [90] });
  // The asset states no length of its own, and the composition is expected to last 1 second, where
  // its only layer ends.
  const inner = { ...shapes(group(rect, fill)), op: frames(1), ks: { r } };
  const layers = [{ ty: 0, refId: 'inner', w: 120, h: 100, ip: frames(0.5), op: frames(1), st: 0, ks: { r } }];
  const document = lottie(layers, { fr: 29.97, op: frames(2), assets: [{ id: 'inner', layers: [inner] }] });
  const { project, warnings } = importLottie(JSON.stringify(document));
  expect(warnings).toEqual(['Частота кадров округлена до целой, всё остаётся на своих секундах.']);
  const tracks = { rotation: [{ time: expect.closeTo(0.5) }, { time: expect.closeTo(1.5) }] };
  expect(project).toMatchObject({
    fps: 30,
    duration: expect.closeTo(2),
    layers: [{ inPoint: expect.closeTo(0.5), outPoint: expect.closeTo(1), tracks }],
    compositions: [{ fps: 30, duration: expect.closeTo(1) }],
  });
});

test('a file that was saved out of a player keeps its curves', async () => {
  const document = lottie([shapes(group(triangle(40), fill))]);
  // The same document is read twice, once as the player's page saves it and once directly. The
  // triangle's top vertex has handles of 9 to each side, so handles that the player changed would
  // show up in `points`.
  const played = importLottie(await page.saveFromLottieWeb(JSON.stringify(document)));
  const { points } = importLottie(JSON.stringify(document)).project?.layers[0] ?? {};
  expect(played.project?.layers).toMatchObject([{ points }]);
});

/**
 * Puts raw keys into the layer's rotation; they are `unknown` so that a null can be passed as
 * well.
 */
const keyed = (...keys: unknown[]) => lottie([{ ...shapes(group(rect, fill)), ks: { r: { a: 1, k: keys } } }]);
const sticker = gzipSync(strToU8(JSON.stringify(lottie([shapes(group(rect, fill))]))));

// Each row is a title, a file and the one reason expected for it. Layer names stand in front of
// the reason, from the outermost inwards, as the composition in itself shows with «A» and then
// «B». The damaged sticker has one bit flipped eight bytes before the end, where gzip keeps its
// checksum.
test.each([
  ['null', 'null', 'Выберите анимацию Lottie JSON или TGS.'],
  ['a layer that is null', lottie([null]), 'Некорректный слой Lottie.'],
  ['a key that is null', keyed(null), '«Shapes»: Некорректный ключ Lottie.'],
  ['a key without a value', keyed({ t: 0 }, { t: 5 }), '«Shapes»: Некорректное числовое значение Lottie.'],
  ['100 frames a second', lottie([], { fr: 100 }), 'Студия принимает 1–60 fps и длительность 0,1–60 секунд.'],
  [
    'a blend mode',
    lottie([{ ...shapes(), bm: 3 }]),
    '«Shapes»: 3D, auto-orient, blend, matte, time remap и маски пока не импортируются.',
  ],
  [
    'an expression',
    lottie([{ ...shapes(group(rect, fill)), ks: { r: { k: 0, x: 'time' } } }]),
    '«Shapes»: Выражения Lottie не выполняются и не импортируются.',
  ],
  [
    'a fill above its stroke',
    lottie([shapes(group(rect, fill, stroke))]),
    '«Shapes»: Заливка поверх обводки требует отдельных paint-слоёв; импорт не меняет их порядок.',
  ],
  [
    'a composition in itself',
    lottie([{ ty: 0, nm: 'A', refId: 'a' }], { assets: [{ id: 'a', layers: [{ ty: 0, nm: 'B', refId: 'a' }] }] }),
    '«A»: «B»: Цикл или чрезмерная вложенность композиции Lottie.',
  ],
  [
    'a stroke under a skew',
    lottie([shapes(group(rect, stroke, transform({ sk: at(20) })))]),
    '«Shapes»: Обводка наклонена вместе с фигурой. Преобразуйте обводку в контур.',
  ],
  [
    'a trimmed path, by its name',
    lottie([shapes(group(rect, { ty: 'tm' }, fill))]),
    '«Shapes»: Инструмент фигур «Обрезка контура» пока нельзя перенести.',
  ],
  [
    'a shape tool without a known name, by its code',
    lottie([shapes(group(rect, { ty: 'xy' }, fill))]),
    '«Shapes»: Инструмент фигур «xy» пока нельзя перенести.',
  ],
  [
    'a layer with a picture',
    lottie([{ ty: 2, nm: 'A' }]),
    '«A»: Тип слоя «Изображение» пока не импортируется. Внешние ресурсы не загружаются.',
  ],
  [
    'an effect that the studio lacks',
    lottie([{ ...shapes(group(rect, fill)), ef: [{ ty: 26, mn: 'ADBE Radial Wipe' }] }]),
    '«Shapes»: Неизвестный эффект Lottie · Радиальное вытеснение',
  ],
  ['a reserved name', '{"v":"5","layers":[{"__proto__":{}}]}', 'Недопустимое поле в JSON Lottie.'],
  [
    'endless lists',
    `${'['.repeat(5000)}${']'.repeat(5000)}`,
    'Структура Lottie превышает безопасный размер или вложенность.',
  ],
  ['a damaged sticker', sticker.with(-8, sticker[sticker.length - 8] ^ 1), 'Контрольная сумма TGS не совпадает.'],
  ['two stickers in one file', new Uint8Array([...sticker, ...sticker]), 'TGS должен содержать один gzip-поток.'],
])('%s is refused with its reason', (_, file, reason) => {
  // Text and bytes go in as they are. The reserved name has to be text: in an object literal
  // `__proto__` sets the prototype, and `JSON.stringify` would leave it out.
  const input = typeof file === 'string' || file instanceof Uint8Array ? file : JSON.stringify(file);
  expect(importLottie(input)).toEqual({ project: null, warnings: [], errors: [reason] });
});

test('every motion comes back from a file that the studio wrote', () => {
  const frame = { ...createProject(), fps: 30, duration: 2, background: 'transparent' };
  const star = createLayer('star', frame, { strokeWidth: 0 });
  // The star is moved by each preset in turn, and takes the preset's id and name so that a failure
  // tells which motion differs.
  const layers = motionPresets.map(({ id, name }) => ({ ...applyMotionPreset(star, id, 2), id, name }));
  const { project, errors } = importLottie(JSON.stringify(writeLottie({ ...frame, layers }, 6)));
  expect(errors).toEqual([]);
  const posesAt = (shown: readonly Layer[], time: number) =>
    shown.map((layer) => {
      // Poses are compared rather than keys, so the file may hold other keys as long as the
      // movement is the same. Rounding to three decimals absorbs what the writer and the
      // arithmetic lose.
      const { name, x, y, rotation, scaleX, scaleY, opacity } = layerPoseAt(layer, time);
      return [name, ...[x, y, rotation, scaleX, scaleY, opacity].map((value) => Number(value.toFixed(3)))];
    });
  // If the import failed, an empty list is compared with all the motions, and the test fails.
  for (const time of [0.1, 0.7, 1.4, 1.9]) expect(posesAt(project?.layers ?? [], time)).toEqual(posesAt(layers, time));
});

test('a sticker that leaves and comes back three times is as after the first', () => {
  const glow = linearGradient({ stops: [stop(0, '#ff2000'), stop(1, '#0040ff', 0.5)] });
  // The ellipse ends at 1 second with an exclusive end, so the trips also have to keep a layer
  // that is shorter than its composition.
  const layers = [
    shape('star', 100, 100, { opacity: 50, stroke: '#102030', strokeWidth: 4 }),
    shape('rectangle', 300, 100, { fillGradient: glow }),
    shape('ellipse', 200, 300, { outPoint: 1, exclusiveEnd: true }),
  ];
  // The gap skips the rectangle: star and circle are grouped first, and that group is then grouped
  // with the rectangle, which puts one composition inside another.
  const [star, , circle] = layers.map(({ id }) => id);
  const { project, layerId } = groupLayersIntoComposition({ ...emptyScene, layers }, [star, circle]);
  const nested = groupLayersIntoComposition(project, [layerId, layers[1].id]).project;
  const comeBack = (work: AnimationProject) => {
    const { project: read, errors } = importLottie(packSticker(work, undefined, true).bytes);
    if (!read) throw new Error(errors.join());
    return read;
  };
  const first = comeBack(nested);
  expect(first.compositions?.map(({ duration }) => duration)).toEqual([2, 2, 2]);
  // Ids may differ from one import to the next, so they are blanked, along with the references to
  // compositions. Everything else has to match as text, including the order of layers and fields.
  const withoutIds = (work: AnimationProject) =>
    JSON.stringify([work.layers, work.compositions], (name, value) => (/^(id|compositionId)$/.test(name) ? '' : value));
  // The comparison is with `first` and not with `nested`: the first trip may change the form of
  // the project, but the second and third may change nothing more.
  expect(withoutIds(comeBack(comeBack(first)))).toBe(withoutIds(first));
});

test('a group comes back from a file as long as its film, also where that ends between two frames', () => {
  // 2.6 seconds at 24 frames a second are 62.4 frames, so the film ends between two frames.
  const film = { ...emptyScene, fps: 24, duration: 2.6 };
  const title = createLayer('rectangle', film);
  const { project } = groupLayersIntoComposition({ ...film, layers: [title] }, [title.id]);
  const read = importLottie(JSON.stringify(writeLottie(project))).project;
  // The lengths must be equal to the last bit, so `toBe` is used and not `closeTo`.
  expect(read?.compositions?.[0].duration).toBe(read?.duration);
});

test('a refused file names all reasons, equal ones once', () => {
  const bad = (nm: string, more: object) => ({ ...shapes(group(rect, fill)), nm, ...more });
  // A and B fail for the same reason, so one is named and the other counted as one more. A stands
  // for both and comes before C although it is later in the list, and the sound fourth layer adds
  // nothing.
  const layers = [bad('C', { bm: 1 }), bad('B', { sr: 2 }), bad('A', { sr: 3 }), shapes(group(rect, fill))];
  expect(importLottie(JSON.stringify(lottie(layers))).errors).toEqual([
    '«A»: Растяжение времени Lottie пока не поддерживается. (и ещё 1)',
    '«C»: 3D, auto-orient, blend, matte, time remap и маски пока не импортируются.',
  ]);
});

test('what a refused file tells is short, and says what to do where layers are to blame', () => {
  const advice = 'Такую анимацию можно добавить как видео.';
  // Of four reasons the first two are shown and the other two only counted.
  expect(refusedFileText(['«A»: 1', '«B»: 2', '«C»: 3', '«D»: 4'])).toBe(
    `Файл не открыт.\n«A»: 1\n«B»: 2\nДругие причины: 2\n${advice}`,
  );
  // This reason names no layer, as the file is no Lottie at all, so the advice about video must
  // not follow.
  expect(refusedFileText(['Выберите анимацию Lottie JSON или TGS.'])).not.toContain(advice);
});

// The bytes are real gzip, so this goes through unpacking too. The 60 frames at 30 a second give
// the duration of 2.
test('a sticker becomes a project named after its file', () => {
  const { project } = importLottie(sticker, { title: 'Привет.tgs' });
  expect(project).toMatchObject({
    title: 'Привет.tgs',
    width: 120,
    fps: 30,
    duration: 2,
    layers: [{ kind: 'rectangle' }],
  });
});
