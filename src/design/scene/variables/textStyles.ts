import { TEXT_STYLE_KEYS } from '../document/fieldSets';
import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode, NodeChanges } from '../nodes/DesignNode';
import { findScaleOwner } from './bindVariable';
import { asNumber, resolveForNode } from './resolveVariable';

/** Shared styles of texts, by the names that texts have for them. */
export type TextStyles = ReadonlyMap<string | null | undefined, DesignNode>;

/** Those whose letters follow variables. Styles lie on a page of their own. */
export function linkedTextStyles(graph: NodeGraph): TextStyles {
  const pages = graph.getPages(true).filter(({ internalOnly }) => internalOnly);
  const styles = pages
    .flatMap(({ id }) => graph.getChildren(id))
    .filter(({ sharedStyleType, boundVariables }) => sharedStyleType === 'TEXT' && Object.keys(boundVariables).length);
  return new Map(styles.flatMap((style) => (style.source.id ? [[style.source.id, style]] : [])));
}

/** The names of the styles that a text and its parts follow. */
export function stylesOfText({ textStyleId, styleRuns }: DesignNode): (string | null | undefined)[] {
  return [textStyleId, ...styleRuns.map(({ style }) => style.textStyleId)];
}

/** What the variables of its styles say of a text and its parts where it lies, but for what these link themselves. */
export function lettersOfStyles(graph: NodeGraph, text: DesignNode, styles = linkedTextStyles(graph)): NodeChanges {
  if (!stylesOfText(text).some((id) => styles.has(id))) return {};
  const { textStyleId, boundVariables, styleRuns } = text;
  const { variableAssignmentScales } = findScaleOwner(graph, text);
  const lettersOf = (styleId: string | null | undefined, own: DesignNode['boundVariables'] = {}) => {
    const style = styles.get(styleId);
    const values = Object.entries(style?.boundVariables ?? {}).flatMap(([field, variableId]) => {
      const value = asNumber(resolveForNode(graph, text.id, variableId));
      if (value === undefined || !TEXT_STYLE_KEYS.has(field) || field in own) return [];
      return [[field, value * (variableAssignmentScales[field] ?? 1)]];
    });
    return Object.fromEntries(values);
  };
  return {
    ...lettersOf(textStyleId, boundVariables),
    styleRuns: styleRuns.map((run) => ({
      ...run,
      style: { ...run.style, ...lettersOf(run.style.textStyleId, run.style.boundVariables) },
    })),
  };
}
