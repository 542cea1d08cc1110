import type { AnimationProject, Layer } from '#animation/document';
import { translate } from '#platform';

/** A picture or a piece of artwork that a layer holds. */
export interface ProjectMediaItem {
  layer: Layer;
  compositionId: string | null;
  compositionName: string;
}

export function projectMedia(project: AnimationProject): ProjectMediaItem[] {
  const compositions = [{ ...project, id: null, name: project.title }, ...(project.compositions ?? [])];
  return compositions.flatMap(({ id, name, layers }) =>
    layers
      .filter(({ image, svg }) => image ?? svg)
      .map((layer) => ({ layer, compositionId: id, compositionName: name })),
  );
}

/** The format of an item, such as "PNG". */
export function mediaTypeLabel({ image }: Layer): string {
  if (!image) return 'SVG';
  return /^data:image\/([^;,]+)/.exec(image.source)?.[1].toUpperCase() ?? translate('Изображения');
}

export function mediaMatches({ layer, compositionName }: ProjectMediaItem, query: string): boolean {
  return textMatches([layer.name, compositionName, mediaTypeLabel(layer)].join(' '), query);
}

export function textMatches(text: string, query: string): boolean {
  return normalized(text).includes(normalized(query.trim()));
}

function normalized(text: string): string {
  return text.normalize('NFKC').toLocaleLowerCase();
}
