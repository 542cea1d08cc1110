import { type GeometryBlob, roundTo, visitGeometryCommands } from '#design/scene';

const letters = ['Z', 'M', 'L', 'Q', 'C'];

/** A packed outline as path data, up to the first byte that is no command. */
export function geometryBlobToSVGPath(blob: GeometryBlob, decimals: number | null = 2): string {
  let text = '';
  visitGeometryCommands(blob, (command, coordinates) => {
    const values = Array.from(coordinates, (value) => roundTo(value, decimals));
    text += letters[command] + values.join(' ');
  });
  return text;
}
