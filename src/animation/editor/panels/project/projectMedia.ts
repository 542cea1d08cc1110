import { type AnimationProject, isClip, type Layer, namedCompositions } from '#animation/document';
import { textMatches } from '#basics';
import { translate, translateCount } from '#platform';

/** A picture, a piece of artwork or a clip that a layer holds. */
export interface ProjectMediaItem {
  layer: Layer;
  /** The layer itself, or the first frame of its clip. */
  picture: Layer;
  /** How many frames a clip has. */
  frames: number | undefined;
  compositionId: string | null;
  compositionName: string;
}

export function projectMedia(project: AnimationProject): ProjectMediaItem[] {
  const library = namedCompositions(project);
  const clips = new Map(library.filter(isClip).map(({ id, layers }) => [id, layers]));
  const compositions = [{ ...project, id: null, name: project.title }, ...library.filter(({ id }) => !clips.has(id))];
  return compositions.flatMap(({ id, name, layers }) =>
    layers
      .map((layer) => {
        const frames = clips.get(layer.compositionId ?? '');
        const picture = frames?.[0] ?? layer;
        return { layer, picture, frames: frames?.length, compositionId: id, compositionName: name };
      })
      .filter(({ picture }) => picture.image ?? picture.svg),
  );
}

/** Format and size, such as "PNG · 512 × 512", and of how many frames a clip consists. */
export function mediaNote({ picture, frames }: ProjectMediaItem): string {
  const { width, height } = picture.image ?? picture.svg ?? picture;
  return [
    mediaTypeLabel(picture),
    `${Math.round(width)} × ${Math.round(height)}`,
    frames && translateCount(frames, 'frames'),
  ]
    .filter(Boolean)
    .join(' · ');
}

/** The format of an item, such as "PNG". */
function mediaTypeLabel({ image }: Layer): string {
  if (!image) return 'SVG';
  return /^data:image\/([^;,]+)/.exec(image.source)?.[1].toUpperCase() ?? translate('Изображения');
}

export function mediaMatches({ layer, picture, compositionName }: ProjectMediaItem, query: string): boolean {
  return textMatches([layer.name, compositionName, mediaTypeLabel(picture)].join(' '), query);
}
