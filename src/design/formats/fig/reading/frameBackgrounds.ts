import type * as Fig from '../schema/FigRecords';

/** The fills of a layer. In the oldest files frames have nothing but a colour. */
export function fillPaintsOf(record: Fig.NodeChange): readonly Fig.Paint[] | undefined {
  return record.fillPaints ?? colorBelow(record);
}

/** A page's colour lies below its layers and is no fill. */
function colorBelow(record: Fig.NodeChange): readonly Fig.Paint[] | undefined {
  const { type, backgroundColor, backgroundEnabled, backgroundOpacity = 1 } = record;
  if (!backgroundColor || !backgroundEnabled || type === 'CANVAS') return undefined;
  return [{ type: 'SOLID', color: { ...backgroundColor, a: 1 }, opacity: backgroundColor.a * backgroundOpacity }];
}
