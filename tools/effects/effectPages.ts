import {
  type AnimationProject,
  createEffect,
  createLayer,
  createProject,
  EffectCatalog,
  projectToSvg,
} from '#animation/document';
import { pictureSize } from './Photographer';

/** The side of one effect's picture, on whose screen two pixels stand for one of the project, as on phones. */
export const side = 320;

const columns = pictureSize.width / side;
const perPage = columns * (pictureSize.height / side);

/** Where an effect's picture stands. */
export interface EffectPlace {
  type: string;
  page: number;
  x: number;
  y: number;
}

export const effectPlaces: EffectPlace[] = EffectCatalog.map(({ type }, k) => ({
  type,
  page: Math.floor(k / perPage),
  x: (k % columns) * side,
  y: Math.floor((k % perPage) / columns) * side,
}));

/** Pages with a picture of every effect, drawn in the page itself as the studio does it. */
export function effectPages(): string[] {
  const pages: string[] = [];
  for (const { type, page, x, y } of effectPlaces)
    pages[page] =
      `${pages[page] ?? start}<div style="position:absolute;left:${x}px;top:${y}px;width:${side}px;height:${side}px">${projectToSvg(effectProject(type), 0)}</div>`;
  return pages;
}

const start =
  '<!doctype html><meta charset="utf-8"><style>body{margin:0;overflow:hidden}svg{display:block;width:100%;height:100%}</style>';

/** A colourful layer, turned and stretched, since some browsers draw effects in another scale then. */
export function effectProject(type: string): AnimationProject {
  const project = { ...createProject(type), id: type, width: side / 2, height: side / 2, background: '#ffffff' };
  const effect = createEffect(type);
  const params = { ...effect.params, ...('progress' in effect.params && { progress: 40 }) };
  const layer = createLayer('star', project, {
    width: 76,
    height: 110,
    scaleX: 1.35,
    scaleY: 0.9,
    rotation: 15,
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
  });
  return { ...project, layers: [layer] };
}
