import { type AnimatableProperty, animatableProperties, firstProperties, type Layer } from './AnimationProject';

/** The fields that every layer has, since there never were layers without them. None comes to them any more. */
export const firstLayerFields = [
  ...firstProperties,
  'id',
  'name',
  'kind',
  'visible',
  'locked',
  'fill',
  'stroke',
  'points',
  'closed',
  'sides',
  'inPoint',
  'outPoint',
  'tracks',
] as const satisfies readonly (keyof Layer)[] & { readonly length: 25 };

/** Who takes only some fields of a layer. Projects and shared projects take all. */
type LayerTaker = 'addon' | 'kit' | 'plugin' | 'assistant';

type Takers<Field extends keyof Layer> = Field extends FirstLayerField
  ? readonly LayerTaker[]
  : Partial<Layer> extends Pick<Layer, Field>
    ? readonly LayerTaker[]
    : 'All that was stored before lacks this field, so it has to be optional.';

type FirstLayerField = (typeof firstLayerFields)[number];

const everybody = ['addon', 'kit', 'plugin', 'assistant'] as const;
const packs = ['addon', 'kit'] as const;

/** Every field but the properties that take keys, which everybody takes. */
const takersOf: { readonly [Field in Exclude<keyof Layer, AnimatableProperty>]-?: Takers<Field> } = {
  id: [...packs, 'assistant'],
  name: everybody,
  kind: [...packs, 'assistant'],
  visible: everybody,
  locked: [...packs, 'assistant'],
  fill: everybody,
  stroke: everybody,
  points: everybody,
  closed: everybody,
  sides: everybody,
  inPoint: everybody,
  outPoint: everybody,
  // The assistant gets keys and effects in a form of its own.
  tracks: [...packs, 'plugin'],
  effects: [...packs, 'plugin'],
  subpaths: packs,
  fillRule: [...packs, 'assistant'],
  clips: packs,
  svg: packs,
  fillGradient: packs,
  strokeGradient: packs,
  strokeLinecap: [...packs, 'assistant'],
  strokeLinejoin: [...packs, 'assistant'],
  strokeMiterlimit: packs,
  // Kits hold nothing but vectors.
  image: ['addon', 'plugin'],
  clipToRoundedBounds: ['addon', 'plugin', 'assistant'],
  // Compositions stay in their project.
  compositionId: [],
  sourceTime: [],
  exclusiveEnd: [],
};

const otherFields = Object.keys(takersOf) as (keyof typeof takersOf)[]; // its keys are all fields

/** Every field that a layer may have. */
export const layerFields: readonly (keyof Layer)[] = [...animatableProperties, ...otherFields];

/** The fields of a layer that somebody takes who doesn't take all. */
export function layerFieldsFor(taker: LayerTaker): readonly (keyof Layer)[] {
  return [...animatableProperties, ...otherFields.filter((field) => takersOf[field].includes(taker))];
}
