import {
  type AnimationProject,
  createCompositionInstanceLayer,
  createEffect,
  createLayer,
  createProject,
  EffectCatalog,
  type Layer,
  projectToSvg,
} from '#animation/document';
import { pictureSize } from './Photographer';

/** The side of one effect's picture, on whose screen two pixels stand for one of the project, as on phones. */
export const side = 320;

const columns = pictureSize.width / side;
const perPage = columns * (pictureSize.height / side);

/** How a layer lies in the picture, and the composition that shows it, if any. Browsers draw effects in scales and along axes of their own. */
const positions = {
  turned: { layer: { scaleX: 1.35, scaleY: 0.9, rotation: 15 } },
  stretched: { layer: { scaleX: 1.8, scaleY: 0.6 } },
  mirrored: { layer: { scaleX: -0.6, scaleY: 1.2, rotation: -60 } },
  nested: { layer: { rotation: 30 }, instance: { scaleX: 1.4, scaleY: 0.7, rotation: -10 } },
} satisfies Record<string, Position>;

interface Position {
  layer: Partial<Layer>;
  instance?: Partial<Layer>;
}

export type PositionName = keyof typeof positions;

export const positionNames = Object.keys(positions) as PositionName[];

/** Where the picture of an effect stands. */
export interface EffectPlace {
  type: string;
  position: PositionName;
  page: number;
  x: number;
  y: number;
}

export const effectPlaces: EffectPlace[] = positionNames
  .flatMap((position) => EffectCatalog.map(({ type }) => ({ type, position })))
  .map((effect, k) => ({
    ...effect,
    page: Math.floor(k / perPage),
    x: (k % columns) * side,
    y: Math.floor((k % perPage) / columns) * side,
  }));

/** Pages with all pictures, drawn in the page itself as the studio does it. */
export function effectPages(): string[] {
  const pages: string[] = [];
  for (const { page, x, y, ...effect } of effectPlaces)
    pages[page] =
      `${pages[page] ?? start}<div style="position:absolute;left:${x}px;top:${y}px;width:${side}px;height:${side}px">${projectToSvg(effectProject(effect), 0)}</div>`;
  return pages;
}

const start =
  '<!doctype html><meta charset="utf-8"><style>body{margin:0;overflow:hidden}svg{display:block;width:100%;height:100%}</style>';

/** A colourful layer with the effect. */
export function effectProject({ type, position }: Pick<EffectPlace, 'type' | 'position'>): AnimationProject {
  const id = `${type}-${position}`;
  const project = { ...createProject(type), id, width: side / 2, height: side / 2, background: '#ffffff' };
  const { layer, instance }: Position = positions[position];
  const drawn = { ...project, layers: [colorfulLayer(type, project, layer)] };
  if (!instance) return drawn;
  const composition = { ...drawn, name: id };
  const shown = { ...createCompositionInstanceLayer(project, composition), ...instance };
  return { ...project, layers: [shown], compositions: [composition] };
}

function colorfulLayer(type: string, project: AnimationProject, position: Partial<Layer>): Layer {
  const effect = createEffect(type);
  const params = { ...effect.params, ...('progress' in effect.params && { progress: 40 }) };
  return createLayer('star', project, {
    width: 76,
    height: 110,
    stroke: '#1b7f5c',
    strokeWidth: 6,
    fillGradient: {
      type: 'linear',
      coordinates: [0, 0, 76, 110],
      matrix: [1, 0, 0, 1, 0, 0],
      width: 76,
      height: 110,
      spread: 'pad',
      stops: [
        { offset: 0, color: '#ff5a36', opacity: 1 },
        { offset: 0.5, color: '#ffd23f', opacity: 1 },
        { offset: 1, color: '#3a5bff', opacity: 1 },
      ],
    },
    effects: [{ ...effect, params }],
    ...position,
  });
}
