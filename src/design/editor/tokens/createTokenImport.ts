/*
 * Carries out an import plan within one recorded step: collections first, then their modes, then
 * the variables, their values and at last the styles. Plan and document are matched by position,
 * so the lists of ids must keep the order of the plan. Variables are all there before a value is
 * written, because an alias or a style may refer to one by its place in the plan.
 */
import { isDeepEqual } from '#basics';
import type { Variable, VariableExpression, VariableValue } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import type { NodeUpdates } from '../update/createNodeUpdates';
import type { Variables } from '../variables/createVariables';
import { writeOptional, writeVariableValue } from '../variables/variableFields';
import type {
  CollectionPlan,
  DesignTokenImport,
  DesignTokenImportPlan,
  PlannedValue,
  VariablePlan,
  VariableReference,
} from './DesignTokenImport';
import { importStyle } from './importStyle';

/** Brings design tokens in, as variables and shared styles. All of them come, or none. */
export function createTokenImport(context: EditorContext, variables: Variables, updates: NodeUpdates) {
  const { recordStep } = context;

  /** The document's modes for those of the plan. A new collection has one already, which becomes the first. */
  function importModes({ target, modes, modeAttribute }: CollectionPlan, collectionId: string): string[] {
    const isNew = target.kind === 'new';
    let first = isNew ? variables.getCollection(collectionId)?.defaultModeId : undefined;
    const modeIds = modes.map((mode) => {
      if (mode.target.kind === 'existing') return mode.target.modeId;
      // With Light and Dark planned for a new collection, Light renames the mode that is there and
      // Dark is added. An empty id stands for a mode that couldn't be added, and writeTokens
      // writes no value for it.
      const modeId = first ?? variables.addMode(collectionId, mode.target.name) ?? '';
      if (first) variables.renameMode(collectionId, first, mode.target.name);
      first = undefined;
      return modeId;
    });
    for (const [k, { condition }] of modes.entries())
      if (condition) variables.setModeCondition(collectionId, modeIds[k], condition);
    const defaultIndex = modes.findIndex(({ isDefault }) => isDefault);
    // An index of 0 is the mode that took over the default one above, and -1 means that the plan
    // names none. The ids returned stay in the order of the plan, even if the collection now lists
    // its default first.
    if (isNew && defaultIndex > 0) variables.setDefaultMode(collectionId, modeIds[defaultIndex]);
    if (isNew && modeAttribute) variables.setModeAttribute(collectionId, modeAttribute);
    return modeIds;
  }

  // Name and type count only for a new variable; one that is found keeps its own.
  function importVariable({ existingId = '', name, type }: VariablePlan, collectionId: string): Variable {
    return variables.getVariable(existingId) ?? context.graph.createVariable(name, type, collectionId);
  }

  function writeTokens(
    variable: Variable,
    plan: VariablePlan,
    modeIds: readonly string[],
    plannedValue: (planned: PlannedValue | undefined) => VariableValue | undefined,
  ): void {
    const expressions: Record<string, VariableExpression> = {};
    for (const [k, modeId] of modeIds.entries()) {
      const value = plannedValue(plan.values[k]);
      // Equal values aren't written, so that importing the same tokens again changes nothing. A
      // missing value leaves the mode as it was.
      const isNew = value !== undefined && !isDeepEqual(value, variable.valuesByMode[modeId]);
      if (modeId && isNew) writeVariableValue(variable, modeId, value);
      // Read after the write, so that the expression is stored with the number it now stands for,
      // such as 4 for "calc(1px * 4)". An alias isn't a number and gets no expression.
      const resolved = variable.valuesByMode[modeId];
      const css = plan.expressions[k];
      if (css && typeof resolved === 'number') expressions[modeId] = { css, resolved };
    }
    const { unit, scopes, codeSyntax, hiddenFromPublishing = false, description = variable.description } = plan;
    const hasExpressions = Object.keys(expressions).length > 0;
    // The copy keeps the variable from sharing lists or objects with the caller's plan. Without a
    // description in the plan the present one stays, whereas hiddenFromPublishing falls back to
    // false.
    const fields = structuredClone({ unit, scopes, codeSyntax, hiddenFromPublishing, description });
    writeOptional(variable, { ...fields, ...(hasExpressions && { expressions }) });
  }

  return {
    importDesignTokens: ({ collections, styles }: DesignTokenImportPlan): DesignTokenImport =>
      recordStep('Import design tokens', () => {
        const { graph } = context;
        const collectionIds = collections.map(({ target }) =>
          target.kind === 'existing' ? target.collectionId : graph.createCollection(target.name).id,
        );
        const modeIds = collections.map((plan, k) => importModes(plan, collectionIds[k]));
        const imported = collections.map((plan, k) =>
          plan.variables.map((variable) => importVariable(variable, collectionIds[k])),
        );
        // A reference that leads nowhere gives undefined, and then no value is written for that
        // mode.
        const find = (reference: VariableReference) =>
          reference.kind === 'variable'
            ? variables.getVariable(reference.variableId)?.id
            : imported[reference.collection]?.[reference.variable]?.id;
        const plannedValue = (planned: PlannedValue | undefined) => {
          if (planned?.kind !== 'alias') return planned?.value;
          const aliasId = find(planned.target);
          return aliasId === undefined ? undefined : { aliasId };
        };
        for (const [k, plan] of collections.entries())
          for (const [index, variable] of plan.variables.entries())
            writeTokens(imported[k][index], variable, modeIds[k], plannedValue);
        // Two entries of a plan may name the same existing variable.
        const variableIds = [...new Set(imported.flat().map(({ id }) => id))];
        variables.refreshVariables({ variables: variableIds });
        const styleNodeIds = styles.map((style) => importStyle(context, updates, style, find));
        return { collectionIds, variableIds, styleNodeIds };
      }),
  };
}
