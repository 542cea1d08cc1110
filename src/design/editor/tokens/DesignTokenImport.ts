import type { DesignNode, Variable, VariableType, VariableValue } from '#design/scene';

/** What design tokens become in a document. */
export interface DesignTokenImportPlan {
  readonly collections: readonly CollectionPlan[];
  readonly styles: readonly StylePlan[];
}

export interface CollectionPlan {
  readonly target: { readonly kind: 'existing'; readonly collectionId: string } | NewTarget;
  readonly modes: readonly ModePlan[];
  /** For new collections. */
  readonly modeAttribute?: string;
  readonly variables: readonly VariablePlan[];
}

export interface ModePlan {
  readonly target: { readonly kind: 'existing'; readonly modeId: string } | NewTarget;
  readonly condition?: string;
  readonly isDefault?: boolean;
}

export interface VariablePlan
  extends Partial<Pick<Variable, 'unit' | 'scopes' | 'codeSyntax' | 'hiddenFromPublishing' | 'description'>> {
  readonly existingId?: string;
  readonly name: string;
  readonly type: VariableType;
  /** One for each mode of the plan, like `expressions`. */
  readonly values: readonly (PlannedValue | undefined)[];
  /** In CSS. */
  readonly expressions: readonly (string | undefined)[];
}

export type PlannedValue =
  | { readonly kind: 'literal'; readonly value: VariableValue }
  | { readonly kind: 'alias'; readonly target: VariableReference };

/** A variable of the document, or one of the plan by its places. */
export type VariableReference =
  | { readonly kind: 'variable'; readonly variableId: string }
  | { readonly kind: 'planned'; readonly collection: number; readonly variable: number };

/** A shared style, whose fields can follow variables. */
export interface StylePlan {
  readonly existingNodeId?: string;
  readonly kind: 'TEXT' | 'EFFECT';
  readonly name: string;
  readonly fields: Partial<DesignNode>;
  readonly bindings: Readonly<Record<string, VariableReference>>;
}

export interface DesignTokenImport {
  readonly collectionIds: readonly string[];
  readonly variableIds: readonly string[];
  readonly styleNodeIds: readonly string[];
}

interface NewTarget {
  readonly kind: 'new';
  readonly name: string;
}
