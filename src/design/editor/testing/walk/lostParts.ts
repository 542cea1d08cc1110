import { designDifferences } from '#design/formats/testing';
import type { SceneGraph } from '#design/scene';

/** What a copy of a design lacks. Of layers these fields are in files just as they were; other things files say in their own way. */
export function lostParts(design: SceneGraph, copy: SceneGraph): readonly string[] {
  return designDifferences(design, copy).filter((difference) => kept.test(difference));
}

// biome-ignore format: a list reads best in lines.
const kept = new RegExp(
  `/.*: (?:${[
    'missing', 'more layers', 'type', 'name', 'visible', 'locked', 'opacity', 'blendMode', 'width', 'height',
    'text', 'fontFamily', 'fontSize', 'fontWeight', 'italic', 'textAlignHorizontal', 'textDirection', 'lineHeight',
    'layoutMode', 'layoutDirection', 'layoutWrap', 'itemSpacing', 'primaryAxisAlign', 'clipsContent',
  ].join('|')})$`,
);
