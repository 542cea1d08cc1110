/*
 * Builds .fig files for the benchmarks from plain records. Both exported functions make their
 * layers with the same helper and have them put under one page, after the records of the document
 * and the page. Those two bring 9,998 layers to 10,000 records.
 */
import type { Fig } from '#design/formats';
import { createFigFile } from '#design/formats/testing';

/** A .fig file with one page that holds as many layers as a design can have. */
export const largeDesignFile = () => pageOf(Array.from({ length: 9998 }, (_, place) => layer(place)));

/** A .fig file with 300 layers, each with an outline of its own if there is a `drawing`. */
export function pageOfIcons(drawing?: Uint8Array): Uint8Array {
  // Layer 5 names blob 5, so the blobs passed on below must stand in the order of the layers. Each
  // is a copy of the drawing, so no two layers share an array.
  const icons = Array.from({ length: 300 }, (_, place) => ({
    ...layer(place),
    ...(drawing && { fillGeometry: [{ commandsBlob: place }] }),
  }));
  return pageOf(icons, drawing && icons.map(() => drawing.slice()));
}

function pageOf(layers: readonly Fig.NodeChange[], blobs?: Uint8Array[]): Uint8Array {
  const parentIndex = { guid: { sessionID: 0, localID: 0 }, position: '!' };
  const document: Fig.NodeChange[] = [
    { guid: { sessionID: 0, localID: 0 }, type: 'DOCUMENT' },
    { guid: { sessionID: 0, localID: 1 }, type: 'CANVAS', parentIndex },
  ];
  return createFigFile([...document, ...layers], {}, blobs);
}

function layer(place: number): Fig.NodeChange {
  const color = { r: (place % 10) / 10, g: 0.5, b: 0.25, a: 1 };
  // Layers have session 1, while the document is 0:0 and the page 0:1, so places 0 and 1 don't
  // collide with them.
  return {
    guid: { sessionID: 1, localID: place },
    parentIndex: { guid: { sessionID: 0, localID: 1 }, position: `a${place}` },
    type: 'ROUNDED_RECTANGLE',
    name: `Layer ${place}`,
    opacity: 0.9,
    size: { x: 120.5, y: 40 + (place % 7) },
    transform: { m00: 1, m01: 0, m02: place * 1.5, m10: 0, m11: 1, m12: 12 },
    cornerRadius: 8,
    strokeWeight: 1,
    fillPaints: [{ type: 'SOLID', color, opacity: 1, visible: true, blendMode: 'NORMAL' }],
    effects: [{ type: 'DROP_SHADOW', color, offset: { x: 0, y: 4 }, radius: 8, visible: true }],
    horizontalConstraint: 'SCALE',
    pluginData: [{ pluginID: '1', key: 'note', value: `Note ${place % 50}` }],
  };
}
