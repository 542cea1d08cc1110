/*
 * Finds the names behind an issue's identifiers in maps that are built once for each project and
 * reused for its later issues. The issue passed in stays as it is; the result is a new object.
 */
import type { AepProjectData } from '../project/AepProjectData';
import type { AepImportIssue } from './AepImportIssue';

/** The issue with the names of its composition and its layer, and every text cut to what a report may hold. */
export function nameAepIssue(issue: AepImportIssue, source: AepProjectData): AepImportIssue {
  const { code, message, severity, compositionId, layerId, property } = issue;
  // Layers are looked up within their composition, as their identifiers are unique only there. An
  // identifier that isn't found stays in the issue, just without a name.
  const composition = compositionId === undefined ? undefined : namesIn(source).get(compositionId);
  const layerName = layerId === undefined ? undefined : composition?.layers.get(layerId);
  return {
    code: code.slice(0, 100),
    message: message.slice(0, 1000),
    severity,
    ...(compositionId !== undefined && { compositionId }),
    ...(layerId !== undefined && { layerId }),
    ...(property !== undefined && { property: property.slice(0, 200) }),
    ...(composition && { compositionName: composition.name.slice(0, 100) }),
    ...(layerName !== undefined && { layerName: layerName.slice(0, 150) }),
  };
}

type Names = ReadonlyMap<number, { name: string; layers: ReadonlyMap<number, string> }>;

/**
 * Keyed weakly, so the names can go when the project does. Compositions or layers renamed after
 * the first lookup keep their old names here.
 */
const rememberedNames = new WeakMap<AepProjectData, Names>();

function namesIn(source: AepProjectData): Names {
  const remembered = rememberedNames.get(source);
  if (remembered) return remembered;
  const names = new Map(
    source.compositions.map(({ id, name, layers }) => [
      id,
      { name, layers: new Map(layers.map((layer) => [layer.id, layer.name])) },
    ]),
  );
  rememberedNames.set(source, names);
  return names;
}
