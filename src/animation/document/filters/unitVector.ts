/** The direction of an angle in degrees. 0 points right, 90 down. */
export function unitVector(degrees: number): [x: number, y: number] {
  const angle = (degrees * Math.PI) / 180;
  return [Math.cos(angle), Math.sin(angle)];
}
