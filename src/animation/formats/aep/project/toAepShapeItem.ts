/*
 * Turns a property into a shape item and does the same for the contents nested in it, so groups
 * within groups keep their structure. A match name that the map doesn't hold gives `unknown`, with
 * properties and children kept.
 */
import type { AepProperty, AepShapeItem, AepShapeType } from './AepProjectData';

/** A property of a shape layer's contents as what it draws or paints. */
export function toAepShapeItem(property: AepProperty): AepShapeItem {
  const { matchName, name, enabled, children } = property;
  // Becomes `children` and is therefore left out of `properties`, so nothing appears in both.
  const contents = children.find((child) => child.matchName === 'ADBE Vectors Group');
  // The outline may stand on the property or on its `ADBE Vector Shape` child; its own comes
  // first.
  const path = property.path ?? children.find((child) => child.matchName === 'ADBE Vector Shape')?.path;
  return {
    type: shapeTypes.get(matchName) ?? 'unknown',
    name: name === matchName ? '' : name,
    matchName,
    enabled,
    properties: children.filter((child) => child !== contents),
    children: contents?.children.map(toAepShapeItem) ?? [],
    ...(path && { path }),
  };
}

const shapeTypes = new Map<string, AepShapeType>([
  ['ADBE Vector Group', 'group'],
  ['ADBE Vector Shape - Rect', 'rectangle'],
  ['ADBE Vector Shape - Ellipse', 'ellipse'],
  ['ADBE Vector Shape - Group', 'path'],
  ['ADBE Vector Graphic - Fill', 'fill'],
  ['ADBE Vector Graphic - Stroke', 'stroke'],
]);
