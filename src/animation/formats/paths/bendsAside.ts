/**
 * Whether a way leaves the straight line between its ends, to which its tangents are relative.
 * Most programs give straight ways tangents too, which they round.
 */
export function bendsAside(
  start: readonly number[],
  end: readonly number[],
  outTangent: readonly number[],
  inTangent: readonly number[],
): boolean {
  const way = [0, 1, 2].map((axis) => (end[axis] ?? 0) - (start[axis] ?? 0));
  const squared = way.reduce((sum, step) => sum + step ** 2, 0);
  return [outTangent, inTangent].some((tangent, index) => {
    if (!tangent.some(Boolean)) return false;
    const along = way.reduce((sum, step, axis) => sum + step * (tangent[axis] ?? 0), 0) / (squared || 1);
    const share = index ? -along : along;
    const aside = way.map((step, axis) => (tangent[axis] ?? 0) - along * step);
    return share < -1e-4 || share > 1 + 1e-4 || Math.hypot(...aside) > 0.01;
  });
}
