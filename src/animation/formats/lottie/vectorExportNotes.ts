import { type AnimationProject, effectExportSupportNote, type Layer, type LayerGradient } from '#animation/document';
import { childElements, type PreservedSvgElement } from '#svg';
import { checkGradientForVectorExport } from './gradients/checkGradientForVectorExport';
import { type ShownLayer, shownLayers } from './layers/shownLayers';
import type { PreparedLayerPaths, PreparedVectorPaths } from './PreparedVectorPaths';

/** What a Lottie file or a sticker can't show as the studio draws it, layer by layer. Each note stands in the way of the export. */
export function vectorExportNotes(
  project: AnimationProject,
  { prepared, target }: { prepared?: PreparedVectorPaths; target?: 'tgs' } = {},
): string[] {
  const notes = shownLayers(project).flatMap((shown) =>
    layerNotes(shown.layer, noticedPath(shown), prepared?.get(shown.layer), target),
  );
  return [...effectExportSupportNote(project), ...new Set(notes)];
}

/** A composition of nothing but pictures is a clip, and named in place of its many frames. */
function noticedPath({ layer, path, frame }: ShownLayer): string {
  const clip = path.slice(0, -` / ${layer.name}`.length);
  return clip && frame.layers.length > 1 && frame.layers.every(({ image }) => image) ? clip : path;
}

function layerNotes(
  layer: Layer,
  path: string,
  prepared: PreparedLayerPaths | undefined,
  target: 'tgs' | undefined,
): string[] {
  const { svg, image, sourceTime, compositionId, clipToRoundedBounds } = layer;
  // A picture has to be replaced, whatever is cut out of it: shapes in its place may have all of this.
  const { fillGradient, strokeGradient, clips }: Partial<Layer> = svg || image ? {} : layer;
  const notes: string[] = [];
  if (svg)
    notes.push(
      holdsPicture(svg.root)
        ? `«${path}»: Lottie и стикеры не показывают эмодзи, фото, угловые градиенты и размытый фон. Уберите их в дизайне (SVG сначала добавьте туда), нажмите там «Анимировать», скопируйте слои сюда и удалите этот.`
        : `«${path}»: preserved SVG artwork remains vector in SVG and is rendered in PNG/video. Lottie/TGS requires separate compatible vector paths.`,
    );
  if (fillGradient) notes.push(...gradientNotes(layer, path, fillGradient, 'fill'));
  if (strokeGradient) {
    notes.push(...gradientNotes(layer, path, strokeGradient, prepared?.strokeOutlined ? 'fill' : 'stroke'));
    if (target === 'tgs' && !prepared?.strokeOutlined)
      notes.push(`«${path}»: Перед экспортом в TGS градиентная обводка преобразуется в векторный контур.`);
  }
  if (image)
    notes.push(
      `«${path}»: изображения поддерживаются в SVG, PNG и видео. Для векторного Lottie/TGS замените изображение векторными элементами.`,
    );
  if (sourceTime && (sourceTime.rate !== 1 || sourceTime.repeat !== 'once'))
    notes.push(
      `«${path}» — изменение скорости и повтор доступны в SVG, PNG и видео. Для Lottie/TGS сбросьте время источника.`,
    );
  if (compositionId && clipToRoundedBounds)
    notes.push(
      `«${path}»: скруглённый viewport композиции поддерживается в SVG, PNG и видео. Для Lottie/TGS отключите скруглённую обрезку.`,
    );
  if (clips?.length && !prepared?.clipsBaked)
    notes.push(
      `«${path}»: SVG clipping is preserved in SVG, PNG and video. Lottie/TGS clipping export is not supported; remove the clip before vector export.`,
    );
  return notes;
}

/** Such as a text whose emoji have colours of their own, or what a design draws as a picture: nothing turns that into paths. */
function holdsPicture(element: PreservedSvgElement): boolean {
  return element.tag === 'image' || childElements(element).some(holdsPicture);
}

function gradientNotes(layer: Layer, path: string, gradient: LayerGradient, kind: 'fill' | 'stroke'): string[] {
  return checkGradientForVectorExport(layer, gradient, kind).map((fault) => `«${path}»: ${fault}`);
}
