/*
 * Checks the markup of single layers, composition instances and whole documents, mostly by
 * comparing exact text or the order of tags. Small builders supply a plain square, a clip, a
 * gradient and an instance with its project, and each test overrides only the fields it is about.
 * Single nodes go straight through `layerToSvg`; whatever depends on time, tracks or compositions
 * goes through `renderLayerAtTime` or `projectToSvg`, which evaluate the scene first.
 */
import { expect, test } from 'vitest';
import { createCompositionInstanceLayer } from '../compositions/compositionInstance';
import { createComposition } from '../compositions/createComposition';
import { createEffect } from '../effects/createEffect';
import type { AnimationProject, Composition, Layer, LayerClip, LayerGradient } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { layerToSvg } from './layerToSvg';
import { renderLayerAtTime } from './renderLayerAtTime';
import { projectToSvg } from './sceneToSvgDocument';

const project: AnimationProject = { ...createProject(), id: 'p', background: 'none' };

/**
 * Corners of radius 0 keep the outline down to four plain corners, so that the expected path stays
 * short.
 */
const square = (fields: Partial<Layer> = {}) =>
  createLayer('rectangle', project, { width: 100, height: 100, cornerRadius: 0, ...fields });

/**
 * The colon in the prefix is deliberate: ids of gradients and clips must show it as "_", giving
 * "a_1", while the filters receive the prefix unchanged and encode it themselves.
 */
const draw = (layer: Layer, pose = layer) => layerToSvg({ original: layer, pose, time: 0 }, 'a:1');

const image = {
  source:
    'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  width: 1,
  height: 1,
};

/**
 * The height of 0 leaves nothing to divide by, so the vertical stretch must fall back to 1. The
 * contour is open and its second point has a lone `inX`, which tests closing and absent handles.
 */
const clip: LayerClip = {
  width: 50,
  height: 0,
  shapes: [
    {
      contours: [
        {
          points: [
            { x: 0, y: 0 },
            { x: 10, y: 10, inX: 1 },
          ],
          closed: false,
        },
      ],
      fillRule: 'evenodd',
    },
  ],
};

/**
 * A height of 1e-9 would stretch a layer of 100 by 1e11; the expected vertical factor is 1. The
 * colour carries its own alpha, to be multiplied by the stop's opacity.
 */
const gradient: LayerGradient = {
  type: 'radial',
  coordinates: [0, 0, 70, 5, 5, 0],
  matrix: [1, 0, 0, 1, 0, 0],
  width: 50,
  height: 1e-9,
  spread: 'pad',
  stops: [{ offset: 0, color: '#0000FF80', opacity: 0.5 }],
};

/** An instance of a composition with these layers, and the project that holds both. */
function instanceOf(layers: readonly Layer[], fields: Partial<Layer> = {}, composition: Partial<Composition> = {}) {
  // `composition` is spread last and may replace any field of the inner composition; `fields` does
  // the same for the instance.
  const inner = { ...createComposition(project, 'Внутри'), layers, ...composition };
  const instance = { ...createCompositionInstanceLayer(project, inner), ...fields };
  return { instance, project: { ...project, compositions: [inner], layers: [instance] } };
}

/**
 * Animates the width only. The layer's own `width` stays as it is and serves as the size at rest.
 */
const widthOf = (value: number): Layer['tracks'] => ({ width: [{ id: 'k', time: 0, value, easing: 'hold' }] });

test('a layer is its outline at its place', () => {
  // The odd values must be tamed: an opacity of 150 % is clamped to 1, a stroke that is a
  // reference becomes "none", and a width of -1 becomes 0. The anchor is subtracted last, after
  // the rotation.
  expect(draw(square({ opacity: 150, rotation: 30, anchorX: 5, stroke: 'url(#x)', strokeWidth: -1 }))).toBe(
    '<g transform="translate(256 256) rotate(30) scale(1 1) translate(-5 0)" opacity="1"><path d="M-50 -50C-50 -50 50 -50 50 -50C50 -50 50 50 50 50C50 50 -50 50 -50 50C-50 50 -50 -50 -50 -50Z" fill="#5568ff" fill-rule="nonzero" stroke="none" stroke-width="0" stroke-linecap="round" stroke-linejoin="round" stroke-miterlimit="4"></path></g>',
  );
});

test('gradients and clips are stretched from the box that they were made for', () => {
  const markup = draw(square({ fillGradient: gradient, clips: [clip] }));
  // Across, 100 / 50 = 2. The stop's opacity is 128 / 255 × 0.5 ≈ 0.251, and the colour loses its
  // last two digits.
  expect(markup).toContain(
    '<radialGradient id="a_1-fill-gradient" gradientUnits="userSpaceOnUse" gradientTransform="scale(2 1) matrix(1 0 0 1 0 0)" spreadMethod="pad" cx="0" cy="0" r="70" fx="5" fy="5" fr="0"><stop offset="0" stop-color="#0000FF" stop-opacity="0.25098039215686274"></stop></radialGradient>',
  );
  // The point at x = 10 lands at 20 and its handle of 1 reaches 2 further, to 22, while y stays at
  // 10. The open contour is led back to its start.
  expect(markup).toContain(
    '<clipPath id="a_1-clip-0" clipPathUnits="userSpaceOnUse"><path d="M0 0C0 0 22 10 20 10C20 10 0 0 0 0Z" clip-rule="evenodd"></path></clipPath>',
  );
  expect(markup).toContain('fill="url(#a_1-fill-gradient)"');
});

const artwork = { root: { tag: 'svg', attrs: {}, children: [] }, width: 9, height: 9 };
const disabled = { ...createEffect('blur'), enabled: false };

// The expected text lists the opening tags from the outside in. A tag that refers to a definition
// appears as that id, any other by its name. In the first case the disabled effect between the two
// others uses up no number.
test.each<[string, Layer, string]>([
  [
    'effects inside clips, the first of each innermost',
    square({ clips: [clip, clip], effects: [createEffect('blur'), disabled, createEffect('shadow')] }),
    'g a_1-clip-1 a_1-clip-0 vuxfx-61-3a-31-1 vuxfx-61-3a-31-0 rect path',
  ],
  ['no filter for effects that are off', square({ effects: [disabled] }), 'g path'],
  [
    'a border around a picture, not cut with it',
    square({ image, strokeWidth: 4 }),
    'g a_1-rounded-viewport image path',
  ],
  ['no border without a colour', square({ image, strokeWidth: 4, stroke: 'none' }), 'g a_1-rounded-viewport image'],
  ['artwork as a picture', square({ svg: artwork }), 'g a_1-rounded-viewport image'],
])('a layer has %s', (_, layer, expected) => {
  // Drops the definitions in front, whose tags would otherwise mix with those of the drawing.
  const [, drawing] = /^(?:<defs>.*<\/defs>)?(.*)$/.exec(draw(layer)) ?? [];
  const tags = drawing.match(/<\w[^>]*>/g)?.map((tag) => /url\(#(.*?)\)/.exec(tag)?.[1] ?? /\w+/.exec(tag)?.[0]);
  expect(tags?.join(' ')).toBe(expected);
});

test('a composition is drawn at its resting size while its rounded cut moves', () => {
  // The layer rests at 200 × 100, but its track makes it 60 wide. The radius of 90 is then limited
  // to half of the shorter side, 60 / 2 = 30.
  const { instance, project: whole } = instanceOf([], {
    width: 200,
    height: 100,
    cornerRadius: 90,
    clipToRoundedBounds: true,
    tracks: { width: [{ id: 'k', time: 0, value: 60, easing: 'hold' }] },
  });
  const markup = renderLayerAtTime(instance, 0, 'a', whole);
  expect(markup).toContain('<rect x="-30" y="-50" width="60" height="100" rx="30" ry="30"></rect></clipPath>');
  // The frame keeps the resting 200, not the animated 60, and the `viewBox` has the size that the
  // composition took from the project.
  expect(markup).toContain('<svg x="-100" y="-50" width="200" height="100" viewBox="0 0 512 512"');
});

// Each row gives the size expected of the image. The frame is 100 × 200 unless the row changes it;
// content that is cropped becomes a square as long as the longer side, taken from the size at rest
// or, when that is larger, from the animated one.
test.each<[string, Partial<Layer>, [width: number, height: number]]>([
  ['stretched to its frame', { clipToRoundedBounds: false }, [100, 200]],
  ['over all of the frame that crops it', {}, [200, 200]],
  ['over all of a wide one', { width: 300, height: 60 }, [300, 300]],
  ['as at rest while the frame shrinks', { tracks: widthOf(20) }, [200, 200]],
  ['over all of a frame that grows', { tracks: widthOf(400) }, [400, 400]],
])('a square photo or artwork is drawn %s', (_, fields, [width, height]) => {
  for (const content of [{ image }, { svg: artwork }]) {
    const layer = square({ height: 200, clipToRoundedBounds: true, ...content, ...fields });
    const box = `x="${-width / 2}" y="${-height / 2}" width="${width}" height="${height}"`;
    expect(renderLayerAtTime(layer, 0, 'a')).toContain(`<image ${box} `);
  }
});

test('outside its time a composition shows nothing, and inside it at least its background', () => {
  const { instance, project: whole } = instanceOf(
    [square({ visible: false })],
    {},
    { duration: 1, background: '#fff' },
  );
  // The instance lasts until 3 while its composition ends at 1, so at 1.5 the layer is still there
  // but has nothing to show.
  const late = { ...instance, outPoint: 3 };
  const at = (time: number) =>
    /<svg[^>]*>(.*)<\/svg>/.exec(renderLayerAtTime(late, time, 'a', { ...whole, layers: [late] }))?.[1];
  // An empty string means that the frame was drawn empty; a missing frame would give undefined
  // instead.
  expect(at(0.5)).toBe('<rect width="512" height="512" fill="#fff"></rect>');
  expect(at(1.5)).toBe('');
});

test('two instances of one composition share no ids, and every reference finds its target', () => {
  const busy = square({
    fillGradient: gradient,
    strokeGradient: gradient,
    clips: [clip],
    effects: [createEffect('mosaic')],
  });
  // Two busy layers in each of two instances make four copies, and each instance adds a blur of
  // its own.
  const { instance, project: whole } = instanceOf([busy, busy], { effects: [createEffect('blur')] });
  const markup = projectToSvg({ ...whole, layers: [instance, instance] }, 0);
  const ids: string[] = markup.match(/(?<= id=")[^"]+/g) ?? [];
  const references = new Set(markup.match(/(?<=url\(#|href="#)[^")]+/g));
  expect(new Set(ids).size).toBe(ids.length);
  expect([...references].filter((id) => !ids.includes(id))).toEqual([]);
  // Guards against patterns that match nothing, which would let the checks above pass. Four copies
  // with two gradients, a clip and a filter make 16 references, and the two blurs at least 18.
  expect(references.size).toBeGreaterThan(15);
});

test('what a foreign project writes into colours and sizes stays out of the markup', () => {
  const attack = '1"><img src=x onerror=alert(1)>';
  // The cast puts text where the types promise a number, as a project read from outside could.
  const evil = attack as unknown as number;
  const { project: whole } = instanceOf(
    [square({ fill: attack })],
    { width: evil, x: evil, opacity: evil },
    {
      width: evil,
      height: evil,
      background: attack,
    },
  );
  const markup = projectToSvg({ ...whole, width: evil, background: attack }, 0);
  expect(markup).not.toContain('img');
  // The unusable width is written as 0, while the untouched height remains 512.
  expect(markup).toContain('width="0" height="512" viewBox="0 0 0 512"');
});

test('artwork keeps what XML can hold', () => {
  const text = { tag: 'text', attrs: { id: 'a' }, children: ['\uD800 <Я>\u0001'] };
  const svg = { ...artwork, root: { ...artwork.root, children: [text] } };
  const [, url] = /href="data:image\/svg\+xml;charset=utf-8,([^"]*)"/.exec(draw(square({ svg }))) ?? [];
  expect(decodeURIComponent(url)).toBe('<svg><text id="a">\uFFFD &lt;Я&gt;\uFFFD</text></svg>');
});

// The last column is the room beyond the bounds, which already count half the stroke, 10. A miter
// limit of 4 reaches 40, so 30 more; square ends reach 10 × √2. Without a colour the stroke isn't
// counted at all, which takes the 10 away.
test.each<[string, Partial<Layer>, number]>([
  ['round corners', { strokeWidth: 20 }, 0],
  ['pointed corners', { strokeWidth: 20, strokeLinejoin: 'miter' }, 30],
  ['square ends', { strokeWidth: 20, strokeLinecap: 'square' }, 10 * (Math.SQRT2 - 1)],
  ['pointed corners without a colour', { strokeWidth: 20, strokeLinejoin: 'miter', stroke: 'none' }, -10],
])('effects have room for %s', (_, stroke, room) => {
  const [, x] = /<filter [^>]* x="([^"]*)"/.exec(draw(square({ effects: [createEffect('invert')], ...stroke }))) ?? [];
  // With round corners the filter begins at -64: 50 for half the square, 10 for half the stroke,
  // and 4 that don't depend on the stroke.
  expect(Number(x)).toBeCloseTo(-64 - room, 4);
});

test('a single layer is drawn at any time, an instance only when its project shows it', () => {
  // Time 2 lies after the `inPoint`, so there it is `visible` that hides the instance. The plain
  // square is asked for at 0 and ignores both fields.
  const hidden = { visible: false, inPoint: 1 };
  expect(renderLayerAtTime(square(hidden), 0, 'a')).toContain('<path');
  const { instance, project: whole } = instanceOf([square()], hidden);
  expect(renderLayerAtTime(instance, 2, 'a', whole)).toBe('');
  expect(() => renderLayerAtTime(instance, 2, 'a')).toThrow('Некорректная ссылка композиции.');
});

test('a document can do without its background and with a namespace of its own', () => {
  // Ids are made of the namespace and the layer's index, here "kit-1" and 0. Without the
  // background the definitions come first.
  const colored = { ...project, background: '#f5f7ff', layers: [square({ fillGradient: gradient })] };
  expect(projectToSvg(colored, 0)).toMatch(
    /^<svg [^>]*><rect width="100%" height="100%" fill="#f5f7ff"><\/rect><defs>/,
  );
  expect(projectToSvg(colored, 0, { background: false, namespace: 'kit-1' })).toMatch(
    /^<svg [^>]*><defs><radialGradient id="kit-1-0-fill-gradient"/,
  );
});
