/*
 * Finds the ids of variables and styles that runs of characters refer to, and builds runs in which
 * such ids are replaced through functions from the caller. The runs passed in are not changed.
 */
import type { StyleRun } from '../text/StyleRun';

/** The variables and shared styles that characters follow. */
export function collectTextRunReferences(styleRuns: readonly StyleRun[]): { variables: string[]; styles: string[] } {
  const variables = styleRuns.flatMap(({ style }) => Object.values(style.boundVariables ?? {}));
  const styles = styleRuns.flatMap(({ style }) => [style.textStyleId, style.fillStyleId]);
  return { variables: distinctIds(variables), styles: distinctIds(styles) };
}

export interface ReferenceMappers {
  variable(id: string): string;
  style(id: string): string;
  /** For links to nodes, which stay as they are without it. */
  node?: ((id: string) => string) | undefined;
}

/** The runs with all they refer to found again elsewhere. */
export function remapTextRunReferences(styleRuns: readonly StyleRun[], mappers: ReferenceMappers): StyleRun[] {
  return styleRuns.map((run) => {
    const { boundVariables, textStyleId, fillStyleId, hyperlink } = run.style;
    const linkedNode = hyperlink?.type === 'NODE' ? mappers.node?.(hyperlink.value) : undefined;
    // A run with nothing to replace comes back as the same object. A link to a node counts only
    // when there is a mapper for nodes.
    if (!boundVariables && !textStyleId && !fillStyleId && linkedNode === undefined) return run;
    // An empty id is kept and never reaches the mapper.
    const bindings = Object.entries(boundVariables ?? {}).map(([field, id]) => [field, id && mappers.variable(id)]);
    // Keys are added only where the run has them, so no undefined fields appear.
    const style = {
      ...run.style,
      ...(boundVariables && { boundVariables: Object.fromEntries(bindings) }),
      ...(textStyleId && { textStyleId: mappers.style(textStyleId) }),
      ...(fillStyleId && { fillStyleId: mappers.style(fillStyleId) }),
      ...(linkedNode !== undefined && { hyperlink: { type: 'NODE' as const, value: linkedNode } }),
    };
    return { ...run, style };
  });
}

function distinctIds(ids: readonly (string | null | undefined)[]): string[] {
  // Drops null, undefined and empty ids; the set keeps the order of first appearance.
  return [...new Set(ids.flatMap((id) => (id ? [id] : [])))];
}
