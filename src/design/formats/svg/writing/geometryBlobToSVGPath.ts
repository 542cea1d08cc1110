import { type GeometryBlob, roundTo, visitGeometryCommands } from '#design/scene';

const letters = ['Z', 'M', 'L', 'Q', 'C'];

/** A packed outline as path data, up to the first byte that is no command. */
export function geometryBlobToSVGPath(blob: GeometryBlob, decimals: number | null = 2): string {
  let text = '';
  visitGeometryCommands(blob, (command, coordinates) => {
    // Letters of files begin by closing what isn't open, and browsers show nothing of such a path.
    if (!command && !text) return;
    const values = Array.from(coordinates, (value) => roundTo(value, decimals));
    text += letters[command] + values.join(' ');
  });
  return text;
}
