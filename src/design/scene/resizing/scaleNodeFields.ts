import { Matrix2D } from '../geometry/Matrix2D';
import type { Point } from '../geometry/Point';
import { stretchGeometry } from '../geometry/transformGeometry';
import type { VectorNetwork } from '../geometry/VectorNetwork';
import { transformVectorNetwork } from '../geometry/vectorNetworks';
import type { GridTrack } from '../layout/GridTrack';
import { cloneField } from '../nodes/cloneNodeFields';
import { cloneEffects, clonePaints, cloneStrokes, cloneStyleRuns, cloneTextGlyphs } from '../nodes/cloneRecords';
import type { DesignNode, NodeChanges, NodeField } from '../nodes/DesignNode';
import { SCALAR_BINDING_FIELDS } from '../variables/bindingFields';

/** All lengths of a node times `factor`, in new values; its place in the parent only with `scalePosition`. */
export function scaleNodeFields(node: DesignNode, factor: number, scalePosition: boolean): NodeChanges {
  /** A copy with these numbers scaled; what has no number there stays as it is. */
  const scale = <Item extends object>(item: Item, ...fields: (keyof Item)[]): Item => {
    const numbers = fields.filter((field) => typeof item[field] === 'number');
    return { ...item, ...Object.fromEntries(numbers.map((field) => [field, Number(item[field]) * factor])) };
  };
  const scalePoint = (point: Point) => scale(point, 'x', 'y');
  const scaleAll = (lengths: readonly number[]) => lengths.map((length) => length * factor);
  const scaleTracks = (tracks: readonly GridTrack[]) =>
    tracks.map((track) => (track.sizing === 'FIXED' ? scale(track, 'value') : { ...track }));
  const scaleNetwork = (network: VectorNetwork): VectorNetwork => {
    const scaled = transformVectorNetwork(Matrix2D.scaled(factor, factor), network);
    return { ...scaled, vertices: scaled.vertices.map((vertex) => scale(vertex, 'cornerRadius')) };
  };

  const scaledLengths = [...lengthFields, ...(scalePosition ? positionFields : [])].map((field) => {
    const length = node[field];
    return [field, length === null ? null : length * factor];
  });
  return {
    ...Object.fromEntries(scaledLengths),
    dashPattern: scaleAll(node.dashPattern),
    styleRuns: cloneStyleRuns(node.styleRuns).map((run) => ({
      ...run,
      style: scale(
        run.style,
        'fontSize',
        'letterSpacing',
        'lineHeight',
        'textDecorationThickness',
        'textUnderlineOffset',
      ),
    })),
    textParagraphs: node.textParagraphs.map((each) =>
      scale(each, 'listSpacing', 'paragraphSpacing', 'paragraphIndent'),
    ),
    gridTemplateColumns: scaleTracks(node.gridTemplateColumns),
    gridTemplateRows: scaleTracks(node.gridTemplateRows),
    strokes: cloneStrokes(node.strokes).map((stroke) => ({
      ...scale(stroke, 'weight'),
      ...(stroke.dashPattern && { dashPattern: scaleAll(stroke.dashPattern) }),
    })),
    effects: cloneEffects(node.effects).map((effect) => ({
      ...scale(effect, 'radius', 'spread'),
      offset: scalePoint(effect.offset),
    })),
    fills: clonePaints(node.fills).map((fill) => ({
      ...scale(fill, 'scale', 'spacing'),
      ...(fill.patternSpacing && { patternSpacing: scalePoint(fill.patternSpacing) }),
      ...(fill.noiseSize && { noiseSize: scalePoint(fill.noiseSize) }),
    })),
    layoutGrids: cloneField('layoutGrids', node.layoutGrids).map((grid) =>
      scale(grid, 'offset', 'sectionSize', 'gutterSize'),
    ),
    vectorNetwork: node.vectorNetwork && scaleNetwork(node.vectorNetwork),
    fillGeometry: stretchGeometry(node.fillGeometry, factor, factor),
    strokeGeometry: stretchGeometry(node.strokeGeometry, factor, factor),
    // Their outlines are in units of the font size. Without them, a text would lose its path together with its old letters.
    ...(node.derivedTextGlyphs && {
      derivedTextGlyphs: cloneTextGlyphs(node.derivedTextGlyphs)?.map((glyph) => scale(glyph, 'x', 'y', 'fontSize')),
    }),
    ...(node.textPathBox && { textPathBox: scale(node.textPathBox, 'x', 'y', 'width', 'height') }),
  };
}

const positionFields = ['x', 'y'] as const;

const lengthFields = [
  'width',
  'height',
  'minWidth',
  'maxWidth',
  'minHeight',
  'maxHeight',
  'lineHeight',
  'textDecorationThickness',
  'textUnderlineOffset',
  'cornerRadius',
  'topLeftRadius',
  'topRightRadius',
  'bottomRightRadius',
  'bottomLeftRadius',
  'fontSize',
  'letterSpacing',
  'listSpacing',
  'paragraphSpacing',
  'paragraphIndent',
  'itemSpacing',
  'counterAxisSpacing',
  'paddingTop',
  'paddingRight',
  'paddingBottom',
  'paddingLeft',
  'gridColumnGap',
  'gridRowGap',
  'strokeWeight',
  'borderTopWeight',
  'borderRightWeight',
  'borderBottomWeight',
  'borderLeftWeight',
] as const satisfies readonly NodeField[];

/** Bound numbers grow with their node; those bound later inside an instance do too. */
export function scaleBindingScales(
  node: DesignNode,
  factor: number,
): Pick<DesignNode, 'variableBindingScales' | 'variableAssignmentScales'> {
  const variableBindingScales = { ...node.variableBindingScales };
  const variableAssignmentScales = { ...node.variableAssignmentScales };
  for (const field of SCALAR_BINDING_FIELDS) {
    if (field === 'opacity' || field === 'rotation') continue;
    if (node.boundVariables[field]) variableBindingScales[field] = (variableBindingScales[field] ?? 1) * factor;
    if (node.type === 'INSTANCE') variableAssignmentScales[field] = (variableAssignmentScales[field] ?? 1) * factor;
  }
  return { variableBindingScales, variableAssignmentScales };
}
