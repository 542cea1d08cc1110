import type { DesignNode, NodeField } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';

/** How an instance stands in its parent, where its component stands otherwise: files take over what they aren't told. */
export function ownPlace(node: DesignNode, component: DesignNode): Fig.NodeChange {
  const own = placeFields.filter(([, field]) => node[field] !== component[field]);
  return Object.fromEntries(own.map(([figField, field]) => [figField, node[field]]));
}

const placeFields = [
  ['mask', 'isMask'],
  ['locked', 'locked'],
  ['stackChildPrimaryGrow', 'layoutGrow'],
  ['stackChildAlignSelf', 'layoutAlignSelf'],
  ['stackPositioning', 'layoutPositioning'],
  ['stackCounterAlignContent', 'counterAxisAlignContent'],
  ['horizontalConstraint', 'horizontalConstraint'],
  ['verticalConstraint', 'verticalConstraint'],
] as const satisfies readonly (readonly [keyof Fig.NodeChange, NodeField])[];
