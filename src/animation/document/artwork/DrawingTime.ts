/** In milliseconds, as measured in Chromium with everything as big as the screen. */
export interface DrawingTime {
  time: number;
  /** What filters take for the area that they fill. */
  filterTime: number;
  /** What they take on top for gathering colours from afar. Only this part grows when the drawing is enlarged. */
  reachTime: number;
}

export function addTime(drawing: DrawingTime, part: DrawingTime, times = 1): void {
  drawing.time += part.time * times;
  drawing.filterTime += part.filterTime * times;
  drawing.reachTime += part.reachTime * times;
}

export function enlarge(drawing: DrawingTime, times: number): void {
  if (drawing.reachTime) drawing.reachTime = Math.min(drawing.reachTime * times, drawing.filterTime * mostTiles);
}

/** A screen is painted in tiles. At worst each of them filters the whole drawing. */
const mostTiles = 7;
