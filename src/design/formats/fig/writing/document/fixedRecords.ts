/*
 * Makes the document record and canvas records from one set of fixed fields, to which callers add
 * what differs.
 */
import type { ColorSpace } from '#design/scene';
import type { FigGuid } from '../../identifiers/figGuid';
import type * as Fig from '../../schema/FigRecords';

const plainRecord = {
  visible: true,
  opacity: 1,
  phase: 'CREATED',
  transform: { m00: 1, m01: 0, m02: 0, m10: 0, m11: 1, m12: 0 },
  strokeWeight: 1,
  strokeAlign: 'CENTER',
  strokeJoin: 'MITER',
} as const satisfies Fig.NodeChange;

export function createDocumentRecord(guid: FigGuid, colorSpace: ColorSpace = 'display-p3'): Fig.NodeChange {
  // Without a colour space the profile is DISPLAY_P3, and any space but display-p3 gives SRGB.
  const documentColorProfile = colorSpace === 'display-p3' ? 'DISPLAY_P3' : 'SRGB';
  return { guid, type: 'DOCUMENT', name: 'Document', ...plainRecord, documentColorProfile };
}

export function createCanvasRecord(
  guid: FigGuid,
  parent: FigGuid,
  position: string,
  name: string,
  extra: Fig.NodeChange = {},
): Fig.NodeChange {
  // extra comes last, so it can replace any field before it, even pageType.
  return {
    guid,
    parentIndex: { guid: parent, position },
    type: 'CANVAS',
    name,
    ...plainRecord,
    pageType: 'DESIGN',
    ...extra,
  };
}
