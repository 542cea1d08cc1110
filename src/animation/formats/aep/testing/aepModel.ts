/*
 * Builds After Effects project data in memory for tests, already in the parsed form, so no bytes
 * need to be written or read. The builders nest: properties and shapes go into layers, layers into
 * compositions, and compositions into a project. Defaults describe something plain, and a test
 * names just what matters to it. Overrides are spread last and replace whole fields, so a given
 * list isn't merged with the default one.
 */
import type {
  AepCompositionData,
  AepLayerData,
  AepProjectData,
  AepProperty,
  AepShapeItem,
} from '../project/AepProjectData';

/** A static property, or a group when it has children. */
export function aepProperty(
  matchName: string,
  value: number[] = [],
  overrides: Partial<AepProperty> = {},
): AepProperty {
  // The match name also serves as the display name unless a test overrides it.
  const plain = { name: matchName, keys: [], children: [], enabled: true, hidden: false, spatial: false };
  return { matchName, value, ...plain, ...overrides };
}

export function aepShape(
  type: AepShapeItem['type'],
  properties: Record<string, number[]> = {},
  overrides: Partial<AepShapeItem> = {},
): AepShapeItem {
  // Callers leave out the common prefix: { Size: [100, 50] } becomes the property "ADBE Vector
  // Size" with the value [100, 50].
  const named = Object.entries(properties).map(([name, value]) => aepProperty(`ADBE Vector ${name}`, value));
  return { type, name: '', matchName: type, enabled: true, children: [], properties: named, ...overrides };
}

/**
 * A shape layer that fills the two seconds of the default composition. Layers that share a
 * composition need ids of their own, as the default is 1 for all.
 */
export function aepLayer(overrides: Partial<AepLayerData>): AepLayerData {
  return {
    id: 1,
    name: 'Layer',
    sourceId: 0,
    type: 'shape',
    inPoint: 0,
    outPoint: 2,
    startTime: 0,
    stretch: 1,
    enabled: true,
    locked: false,
    threeD: false,
    adjustment: false,
    guide: false,
    motionBlur: false,
    collapseTransform: false,
    parentId: 0,
    blendMode: 'normal',
    matteType: 0,
    matteLayerId: 0,
    properties: [],
    shapes: [],
    issues: [],
    ...overrides,
  };
}

export function aepComposition(
  layers: AepLayerData[],
  overrides: Partial<AepCompositionData> = {},
): AepCompositionData {
  const frame = { width: 512, height: 512, fps: 30, duration: 2, background: '#000000', timebase: 600 };
  return { id: 1, name: 'Main', ...frame, layers, ...overrides };
}

/** A project with a red solid of 200 × 100 pixels, item 9. */
export function aepProject(...compositions: AepCompositionData[]): AepProjectData {
  // Layers that show this solid need sourceId 9. The const assertion keeps the type as the literal
  // 'solid' instead of a wider string.
  const solid = { id: 9, name: 'Red', width: 200, height: 100, type: 'solid', color: '#ff0000' } as const;
  return { name: 'After Effects project', compositions, footage: [solid], issues: [] };
}
