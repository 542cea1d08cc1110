/*
 * Builds the packs that come with the studio, once, while the module loads. Shapes and motions are
 * named by the ids they have in the document library, and effects start from what `createEffect`
 * gives. Each pack then goes through `pack`, which writes it as JSON and parses that text again.
 * The picker compares ids with this list to decide whose names to translate.
 */
import { createEffect, motionPresets, shapeGenerators } from '#animation/document';
import { type AddonEffectPreset, type AddonPack, type AddonShape, parseAddonPack } from './AddonPack';

type PackContent = Partial<Pick<AddonPack, 'shapes' | 'effectPresets' | 'motionPresets'>>;

/** Packed like everybody's, so that their text is the one to which a file is compared. */
function pack(id: string, name: string, description: string, content: PackContent): AddonPack {
  // The prefix becomes part of the id by which the pack is known elsewhere: `neon` is `vux-neon`.
  const metadata = { id: `vux-${id}`, name, description, author: 'Frestovane', version: '1.0.0' };
  // `content` comes last, so that its lists replace the empty ones; a list it leaves out stays
  // `[]`.
  const lists = { shapes: [], effectPresets: [], motionPresets: [], ...content };
  return parseAddonPack(JSON.stringify({ schemaVersion: 1, metadata, ...lists }));
}

function shapes(...ids: readonly string[]): readonly AddonShape[] {
  // An id that no generator has becomes its own name. The name isn't translated yet, as that
  // happens on display.
  return ids.map((id) => ({ id, name: shapeGenerators.find((shape) => shape.id === id)?.name ?? id, shapeId: id }));
}

type EffectValues = Readonly<Record<string, number | string>>;

function effects(id: string, name: string, values: Readonly<Record<string, EffectValues>>): AddonEffectPreset {
  return {
    id,
    name,
    effects: Object.entries(values).map(([type, params]) => {
      const effect = createEffect(type);
      // The given values win and the rest keep their defaults: the glow of `rgb` gets radius 8 and
      // strength 115, but the default color. With the type as id, no two effects of a preset share
      // one, since the keys of `values` are unique.
      return { ...effect, id: type, params: { ...effect.params, ...params } };
    }),
  };
}

/**
 * A constant, so it has to stand above the list, which calls it during loading. A new motion
 * preset joins the loops or the transitions by its `loop` alone.
 */
const motions = (isLoop: boolean) => motionPresets.filter(({ loop }) => loop === isLoop).map(({ id }) => id);

/**
 * The Russian descriptions and effect names are also keys in `texts/addons.ts`: a wording changed
 * here has to change there, too.
 */
export const builtInAddonPacks: readonly AddonPack[] = [
  pack('sticker-shapes', 'Sticker Shapes', 'Звёзды, цветы и простые символы для векторных стикеров.', {
    shapes: shapes('star', 'star-six', 'star-eight', 'flower-five', 'flower-six', 'plus', 'cross', 'tag'),
    motionPresets: ['pulse', 'heartbeat', 'breathe'],
  }),
  pack('geometric', 'Geometry Kit', 'Многоугольники, стрелки и кривые для схем и моушен-графики.', {
    shapes: shapes('hexagon', 'octagon', 'diamond', 'trapezoid', 'arrow-right', 'arrow-double', 'arc', 'spiral'),
    motionPresets: ['rotate', 'orbit', 'flip'],
  }),
  pack('loops', 'Motion Loops', 'Двенадцать редактируемых циклов: от парения до упругой пружины.', {
    motionPresets: motions(true),
  }),
  pack('transitions', 'In & Out', 'Плавные и упругие входы и выходы в четырёх направлениях.', {
    motionPresets: motions(false),
  }),
  pack('neon', 'Neon Lab', 'Готовые сочетания свечения и цвета для видео, PNG и SVG.', {
    effectPresets: [
      effects('ice', 'Ледяное свечение', {
        tint: { color: '#60cfff', amount: 65 },
        glow: { color: '#46bfff', radius: 18, strength: 175 },
      }),
      effects('pink', 'Розовый неон', {
        tint: { color: '#ff48c4', amount: 75 },
        glow: { color: '#ff48c4', radius: 13, strength: 160 },
      }),
      effects('rgb', 'Хроматическое свечение', { chromatic: { amount: 5 }, glow: { radius: 8, strength: 115 } }),
    ],
  }),
  pack('paper', 'Paper & Print', 'Тени, зерно и печатные оттенки для объёмных бумажных композиций.', {
    effectPresets: [
      effects('paper-shadow', 'Бумажная тень', {
        shadow: { x: 5, y: 9, radius: 5, opacity: 32 },
        grain: { amount: 12, size: 1.5 },
      }),
      effects('vintage', 'Винтажная печать', { sepia: { amount: 75 }, grain: { amount: 18, size: 2 } }),
      effects('ink', 'Два цвета', { duotone: { dark: '#26334a', light: '#ffd7a8' }, posterize: { levels: 5 } }),
    ],
  }),
];
