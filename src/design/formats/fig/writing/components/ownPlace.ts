import type { DesignNode, NodeField } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';

/** How an instance stands in its parent, where its component stands otherwise: files take over what they aren't told, but for its part in an auto layout. */
export function ownPlace(node: DesignNode, component: DesignNode): Fig.NodeChange {
  const own = Object.keys(takenOver).filter((field) => Reflect.get(node, field) !== Reflect.get(component, field));
  return Object.assign({}, ...own.map((field) => placeOf(node, field as PlaceField)));
}

const takenOver = {
  isMask: 'mask',
  locked: 'locked',
  counterAxisAlignContent: 'stackCounterAlignContent',
  horizontalConstraint: 'horizontalConstraint',
  verticalConstraint: 'verticalConstraint',
} as const satisfies { readonly [Field in NodeField]?: keyof Fig.NodeChange };

/** What files call these, which they say of an instance as the studio does. */
const placeFields = {
  ...takenOver,
  layoutGrow: 'stackChildPrimaryGrow',
  layoutAlignSelf: 'stackChildAlignSelf',
  layoutPositioning: 'stackPositioning',
} as const satisfies { readonly [Field in NodeField]?: keyof Fig.NodeChange };

type PlaceField = keyof typeof placeFields;

export function isPlaceField(field: string): field is PlaceField {
  return Object.hasOwn(placeFields, field);
}

export function placeOf(node: DesignNode, field: PlaceField): Fig.NodeChange {
  return { [placeFields[field]]: node[field] };
}
