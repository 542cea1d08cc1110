import type { Point } from '#design/scene';
import type { NodeChange } from '../schema/FigRecords';
import type { PropertyField } from './propertyReferences';

/** A layer as it appears: on a page, in a component, or somewhere in an instance, with all that was changed there. */
export interface Occurrence {
  /** The record that it comes from. In an instance many occurrences come from one. */
  readonly sourceId: string;
  /** The component that the record itself names, whatever was swapped in since, and that component's key for overrides. */
  readonly sourceComponentId: string | undefined;
  readonly sourceComponentOverrideKey: string | undefined;
  /** The component that an instance shows in the end; null for everything else and where it is missing. */
  readonly mainComponentId: string | null;
  readonly mainComponentOverrideKey: string | undefined;
  /** What was changed inside this instance. */
  readonly propertyClaims: PropertyClaim[];
  /** By what its variables' numbers are multiplied. */
  variableBindingScales: Readonly<Record<string, number>>;
  /** Whether somebody called it so, and not its component. */
  hasOwnName: boolean;
  /** Its own, as the file has it. An instance shows copies of its component's layers, which leave theirs to these. */
  readonly record: NodeChange | undefined;
  /** What instances around it have chosen for it, and not for its model in a component. */
  readonly choices: readonly PropertyField[];
  readonly overrideKey: string | undefined;
  /** Its record with everything applied. It is replaced, never changed, and shares what stayed the same. */
  properties: NodeChange;
  readonly children: readonly Occurrence[];
  /** What an instance of it is called at first. */
  readonly defaultInstanceName: string | undefined;
  /** For a slot, the frame whose children it shows. */
  slotContentId?: string;
  /** The size that the file's own program has worked out. */
  derivedSize?: Point;
  /** By how much the instances around it are scaled, together. */
  layoutScale?: number;
}

export interface PropertyClaim {
  /** The instance whose record says it. */
  readonly declaredBy: string;
  /** Ids on the way from the instance to the changed layer. */
  readonly path: readonly string[];
  readonly properties: NodeChange;
}
