import type { DesignNode, NodeField } from '#design/scene';
import { figFields } from '../../fields/figFields';
import type * as Fig from '../../schema/FigRecords';

/** How an instance stands in its parent, where its component stands otherwise: files take over what they aren't told, but for its part in an auto layout. */
export function ownPlace(node: DesignNode, component: DesignNode): Fig.NodeChange {
  const own = takenOver.filter((field) => node[field] !== component[field]);
  return Object.assign({}, ...own.map((field) => placeOf(node, field)));
}

export const takenOver = [
  'isMask',
  'locked',
  'counterAxisAlignContent',
  'horizontalConstraint',
  'verticalConstraint',
] as const satisfies readonly NodeField[];

/** Files have these fields of an instance under the studio's own names. */
const placeFields = [...takenOver, 'layoutGrow', 'layoutAlignSelf', 'layoutPositioning'] as const;

type PlaceField = (typeof placeFields)[number];

export function isPlaceField(field: string): field is PlaceField {
  return placeFields.some((each) => each === field);
}

export function placeOf(node: DesignNode, field: PlaceField): Fig.NodeChange {
  return { [figFields[field].from[0]]: node[field] };
}
