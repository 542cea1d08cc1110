import type * as Fig from '../schema/FigRecords';

/** The fills of a layer. In old files frames have nothing but a background, and in the oldest ones that is only a colour. */
export function fillPaintsOf(record: Fig.NodeChange): readonly Fig.Paint[] | undefined {
  return record.fillPaints ?? record.backgroundPaints ?? colorBelow(record);
}

/** The shared style that `fillPaintsOf` follows, where the record names it in the old way. */
export function oldFillStyleOf(record: Fig.NodeChange): Fig.GUID | undefined {
  const { fillPaints, inheritFillStyleID, inheritFillStyleIDForBackground } = record;
  return fillPaints ? inheritFillStyleID : (inheritFillStyleIDForBackground ?? inheritFillStyleID);
}

/** A page's colour lies below its layers and is no fill. */
function colorBelow(record: Fig.NodeChange): readonly Fig.Paint[] | undefined {
  const { type, backgroundColor, backgroundEnabled, backgroundOpacity = 1 } = record;
  if (!backgroundColor || !backgroundEnabled || type === 'CANVAS') return undefined;
  return [{ type: 'SOLID', color: { ...backgroundColor, a: 1 }, opacity: backgroundColor.a * backgroundOpacity }];
}
