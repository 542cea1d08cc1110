/** Whether a property leaves a shape as it is: drawing programs write every property they know, most at its initial value. */
export function changesNothing(property: string, value: string): boolean {
  return initialValues[property]?.includes(value.toLowerCase()) ?? textProperty.test(property);
}

/** Properties that layers have no counterpart for, by the values at which they don't show. */
const initialValues: Record<string, string[] | undefined> = {
  visibility: ['visible'],
  'transform-origin': ['0 0', '0px 0px'],
  'stroke-dasharray': ['none'],
  'stroke-dashoffset': ['0', '0px'],
  'vector-effect': ['none'],
  'paint-order': ['normal', 'fill stroke markers'],
  'mix-blend-mode': ['normal'],
  isolation: ['auto'],
  overflow: ['visible', 'auto'],
  filter: ['none'],
  mask: ['none'],
  'marker-start': ['none'],
  'marker-mid': ['none'],
  'marker-end': ['none'],
  'color-interpolation': ['srgb', 'auto'],
  'color-rendering': ['auto'],
  'image-rendering': ['auto'],
  'shape-rendering': ['auto', 'geometricprecision'],
};

/** The names of these properties, which can also be attributes. */
export const unsupportedProperties = Object.keys(initialValues);

const textProperty =
  /^(?:font|text|letter|word|writing|unicode)-|^(?:direction|(?:dominant|alignment)-baseline|baseline-shift|stop-color|stop-opacity|flood-color|flood-opacity|lighting-color|color-interpolation-filters)$/;
