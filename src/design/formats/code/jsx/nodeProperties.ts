/*
 * Turns a layer into the properties of its JSX element and leaves out what a new layer of that
 * kind has anyway. `nodeProperties` gathers the parts, some from helpers here and some from the
 * neighbouring modules, and spreads them into one record. A part signals that there is nothing to
 * say by `undefined`, which is dropped when the attributes are written, so the helpers need no
 * conditions around them. The order of the spreads is the order in the code that comes out.
 */
import { colorToHexAlpha, type DesignNode, roundTo, type SceneGraph, type Stroke } from '#design/scene';
import { JsxCall, type JsxProperties, positive, recordOf, when } from './JsxProperties';
import { blendValue, effectProperties, fillProperties } from './paintValues';
import { alignmentProperties, constraintProperties, positionProperties, sizeProperties } from './placementProperties';
import { autoResizeProperty, textProperties } from './textProperties';

/** Everything that a new layer of its kind wouldn't have by itself. */
export function nodeProperties(graph: SceneGraph, node: DesignNode): JsxProperties {
  const { type, name, fills } = node;
  const parent = graph.parentOf(node);
  const isText = type === 'TEXT';
  const size = sizeProperties(graph, node, parent);
  // In a parent with auto layout a growing text gets its size from there, which counts like a
  // width of its own. Below, `'w' in size` asks for the key, so even an undefined `w` would count
  // as given.
  const grows = node.layoutGrow > 0 && parent !== undefined && parent.layoutMode !== 'NONE';
  // A text goes through `fillProperties` even without fills, other layers only when they have
  // some. Spreading `false` adds nothing.
  return {
    name: when(name !== '' && name !== type, name),
    ...positionProperties(node, parent),
    ...size,
    ...alignmentProperties(node),
    ...((fills.length > 0 || isText) && fillProperties(node, fills, isText ? 'color' : 'bg')),
    ...strokeProperties(node),
    ...cornerProperties(node),
    ...lookProperties(node),
    ...effectProperties(node),
    ...(isText && { ...textProperties(node), ...autoResizeProperty(node, 'w' in size || grows) }),
    ...shapeProperties(node),
    ...constraintProperties(node, parent),
    mask: when(node.isMask, node.maskType.toLowerCase()),
    visible: when(!node.visible, false),
    locked: when(node.locked, true),
    bind: recordOf(bindings(graph, node)),
  };
}

function strokeProperties(node: DesignNode): JsxProperties {
  const { strokes, strokeCap, strokeJoin, dashPattern } = node;
  return {
    ...flatStroke(node),
    strokeCap: when(strokeCap !== 'NONE', strokeCap.toLowerCase()),
    strokeJoin: when(strokeJoin !== 'MITER', strokeJoin.toLowerCase()),
    dashPattern: when(dashPattern.length > 0, dashPattern),
    strokeWeights: when(node.independentStrokeWeights, {
      top: node.borderTopWeight,
      right: node.borderRightWeight,
      bottom: node.borderBottomWeight,
      left: node.borderLeftWeight,
    }),
  };

  /** A lone stroke that ends as its node says is written in properties of its own. */
  function flatStroke({ strokeCap, strokeJoin }: DesignNode): JsxProperties {
    const [first, ...others] = strokes.map(strokeValue);
    if (!first) return {};
    const { color, weight, align, dash, opacity, visible, cap, join } = first;
    // A stroke without a cap or join of its own takes that of the node, and so does one that
    // repeats it.
    const endsAlike = (cap ?? strokeCap.toLowerCase()) === strokeCap.toLowerCase();
    const joinsAlike = (join ?? strokeJoin.toLowerCase()) === strokeJoin.toLowerCase();
    const isPlain = !others.length && opacity === undefined && visible === undefined && endsAlike && joinsAlike;
    // One stroke that doesn't fit the short form puts all of them into the list. A single one of
    // weight 2 with nothing special becomes `stroke` and `strokeWidth={2}`.
    if (!isPlain) return { strokes: [first, ...others] };
    return { stroke: color, strokeWidth: weight, strokeAlign: align, strokeDash: dash };
  }
}

function strokeValue({ color, opacity, weight, align, dashPattern = [], cap, join, visible }: Stroke) {
  // The hex colour already carries the alpha, so the opacity is written only where it differs from
  // that. Weight 1 and `INSIDE` go without saying.
  return {
    color: colorToHexAlpha(color),
    opacity: when(opacity !== color.a, roundTo(opacity, 2)),
    weight: when(weight !== 1, weight),
    align: when(align !== 'INSIDE', align.toLowerCase()),
    dash: when(dashPattern.length > 0, dashPattern),
    cap: cap?.toLowerCase(),
    join: join?.toLowerCase(),
    visible: when(!visible, false),
  };
}

function cornerProperties(node: DesignNode): JsxProperties {
  const { cornerRadius, independentCorners } = node;
  const { topLeftRadius, topRightRadius, bottomRightRadius, bottomLeftRadius } = node;
  // The four radii count only when the corners are independent.
  if (!independentCorners) return { rounded: positive(cornerRadius) };
  const isEven = [topRightRadius, bottomRightRadius, bottomLeftRadius].every((radius) => radius === topLeftRadius);
  // Four equal corners are written as one: 8, 8, 8, 8 gives `rounded={8}`, whereas 8, 8, 0, 0
  // gives just `roundedTL` and `roundedTR`.
  if (isEven) return { rounded: positive(topLeftRadius) };
  return {
    roundedTL: positive(topLeftRadius),
    roundedTR: positive(topRightRadius),
    roundedBR: positive(bottomRightRadius),
    roundedBL: positive(bottomLeftRadius),
  };
}

function lookProperties({ cornerSmoothing, opacity, rotation, blendMode, clipsContent }: DesignNode): JsxProperties {
  return {
    cornerSmoothing: positive(cornerSmoothing),
    opacity: when(opacity < 1, roundTo(opacity, 2)),
    rotate: when(rotation !== 0, roundTo(rotation, 2)),
    blendMode: blendValue(blendMode),
    overflow: when(clipsContent, 'hidden'),
  };
}

function shapeProperties({ type, pointCount, starInnerRadius }: DesignNode): JsxProperties {
  // Compared exactly, so an inner radius of 0.38 is written while 0.382 is not.
  if (type === 'STAR')
    return {
      points: when(pointCount !== 5, pointCount),
      innerRadius: when(starInnerRadius !== 0.382, starInnerRadius),
    };
  return type === 'POLYGON' ? { points: when(pointCount !== 3, pointCount) } : {};
}

/** By name where that is clear. */
function bindings(graph: SceneGraph, { boundVariables }: DesignNode): JsxProperties {
  // Sorted by field, so that the code doesn't depend on the order in which the bindings were made.
  const fields = Object.entries(boundVariables).sort(([a], [b]) => collator.compare(a, b));
  return Object.fromEntries(
    fields.map(([field, id]) => {
      const name = graph.variables.get(id)?.name;
      // Looks through all collections. Two variables called `Gap` make the name ambiguous, and an
      // id without a variable finds no namesake; in both cases the id is written instead.
      const namesakes = [...graph.variables.values()].filter((variable) => variable.name === name);
      return [field, namesakes.length === 1 ? new JsxCall('designVar', name) : id];
    }),
  );
}

/**
 * A fixed language keeps the order the same on machines with other settings.
 */
const collator = new Intl.Collator('en');
