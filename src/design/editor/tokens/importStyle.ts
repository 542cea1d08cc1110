import { isDeepEqual } from '#basics';
import {
  createSourceMetadata,
  type DesignNode,
  getEditability,
  isOverridden,
  type NodeChanges,
  type StyleRun,
  TEXT_STYLE_KEYS,
} from '#design/scene';
import { styleRunsInRange, textStyleRunKeys } from '#design/text';
import type { EditorContext } from '../core/EditorContext';
import type { NodeUpdates } from '../update/createNodeUpdates';
import type { StylePlan, VariableReference } from './DesignTokenImport';

/** Makes a shared style, or changes one with all layers that show it. Answers with the id of its node. */
export function importStyle(
  context: EditorContext,
  updates: NodeUpdates,
  plan: StylePlan,
  find: (reference: VariableReference) => string | undefined,
): string {
  const { graph } = context;
  const existing = graph.getNode(plan.existingNodeId ?? '');
  const changes = existing ? changed(existing, plan.fields) : {};
  const isChanged = Object.keys(changes).length > 0;
  const style = existing ?? createStyle(context, plan);
  if (isChanged) updates.updateNodeWithUndo(style.id, changes);
  for (const [field, reference] of Object.entries(plan.bindings)) {
    const variableId = find(reference);
    if (variableId && style.boundVariables[field] !== variableId) updates.bindVariable(style.id, field, variableId);
  }
  if (isChanged && style.source.id) passOn(context, updates, style, plan.kind);
  return style.id;
}

/** Styles lie on a page of their own, where nobody selects or deletes them by chance. */
function createStyle({ graph }: EditorContext, { kind, name, fields }: StylePlan): DesignNode {
  let page = graph.getPages(true).find(({ internalOnly }) => internalOnly);
  if (!page) {
    page = graph.addPage('Internal Only Canvas');
    graph.updateNode(page.id, { internalOnly: true });
  }
  const source = { ...createSourceMetadata(), id: crypto.randomUUID() };
  const style = { name, source, sharedStyleType: kind, internalOnly: true };
  return graph.createNode(kind === 'TEXT' ? 'TEXT' : 'RECTANGLE', page.id, { ...fields, ...style });
}

/** Gives the style as it is now to the layers that show it. Those of instances follow their components, unless they were given the style themselves. */
function passOn({ graph }: EditorContext, updates: NodeUpdates, style: DesignNode, kind: StylePlan['kind']): void {
  const [link, fields] =
    kind === 'TEXT' ? (['textStyleId', TEXT_STYLE_KEYS] as const) : (['effectStyleId', ['effects']] as const);
  const values = Object.fromEntries([...fields].map((field) => [field, Reflect.get(style, field)]));
  const styleId = style.source.id;
  const isInstance = ({ type }: DesignNode) => type === 'INSTANCE';
  const follows = ({ id }: DesignNode, field: string) =>
    graph.closest(id, isInstance) && !isOverridden(graph, id, field);
  for (const node of [...graph.getAllNodes()]) {
    const isWhole = node[link] === styleId;
    const hasPart = kind === 'TEXT' && node.styleRuns.some((run) => run.style.textStyleId === styleId);
    if (node === style || !(isWhole || hasPart) || !getEditability(graph, node.id).editable) continue;
    const changes = isWhole ? changed(node, values) : {};
    const styleRuns = follows(node, 'text') ? node.styleRuns : runsInStyle(node, changes, style);
    const all = {
      // Layers of instances get it from their component.
      ...(Object.keys(changes).length && !follows(node, link) && { ...changes, [link]: styleId }),
      ...(!isDeepEqual(styleRuns, node.styleRuns) && { styleRuns }),
    };
    if (Object.keys(all).length) updates.updateNodeWithUndo(node.id, all);
  }
}

/** Parts of a text that follow the style take it on. Those that follow another one keep their look, whatever changes of the text. */
function runsInStyle(text: DesignNode, changes: NodeChanges, style: DesignNode): readonly StyleRun[] {
  let restyled: DesignNode = Object.assign({ ...text }, changes);
  for (const { start, length, style: own } of text.styleRuns) {
    const { textStyleId } = own;
    if (!textStyleId) continue;
    const [fields, look] =
      textStyleId === style.source.id ? [letterFields, style] : [Object.keys(changes), { ...text, ...own }];
    const patch = Object.fromEntries(
      letterFields.filter((field) => fields.includes(field)).map((field) => [field, look[field]]),
    );
    if (!Object.keys(patch).length) continue;
    const styleRuns = styleRunsInRange(restyled, start, start + length, { ...patch, textStyleId });
    restyled = { ...restyled, styleRuns };
  }
  return restyled.styleRuns;
}

const letterFields = textStyleRunKeys.filter((field) => TEXT_STYLE_KEYS.has(field));

function changed(node: DesignNode, fields: NodeChanges): NodeChanges {
  return Object.fromEntries(
    Object.entries(fields).filter(([field, value]) => !isDeepEqual(Reflect.get(node, field), value)),
  );
}
