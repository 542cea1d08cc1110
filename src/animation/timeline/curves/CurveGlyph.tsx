/** The small picture of an easing. `path` is drawn for a box of 30 × 20. */
export function CurveGlyph({ path }: { path: string }) {
  return (
    <svg
      viewBox="0 0 30 20"
      width="30"
      height="20"
      fill="none"
      stroke="currentColor"
      strokeWidth="2.1"
      strokeLinecap="round"
      strokeLinejoin="round"
      overflow="visible"
      aria-hidden="true"
    >
      <path d={path} />
    </svg>
  );
}
