import type { AnimationProject, Layer } from '../project/AnimationProject';
import { getEffectDefinition } from './getEffectDefinition';

/** One note for each visible layer whose effects Lottie and sticker files can't hold. A composition is reported once, under the first instance that shows it. */
export function effectExportSupportNote(project: AnimationProject): string[] {
  const unvisited = new Map(project.compositions?.map((composition) => [composition.id, composition]));
  const notes: string[] = [];

  function visit(layers: readonly Layer[], parentPath: string): void {
    for (const layer of layers) {
      if (!layer.visible) continue;
      const path = parentPath + layer.name;
      const labels = layer.effects
        ?.filter((effect) => effect.enabled)
        .map(({ type }) => getEffectDefinition(type).label);
      if (labels?.length)
        notes.push(
          `«${path}»: ${labels.join(', ')} — эти эффекты поддерживаются в MP4, PNG и SVG. Для Lottie/TGS отключите их.`,
        );
      const source = layer.compositionId === undefined ? undefined : unvisited.get(layer.compositionId);
      if (!source) continue;
      unvisited.delete(source.id);
      visit(source.layers, `${path} / `);
    }
  }

  visit(project.layers, '');
  return notes;
}
