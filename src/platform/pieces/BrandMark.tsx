/** The studio's own mark: a spark. */
export function BrandMark() {
  return (
    <svg width="32" height="32" viewBox="0 0 40 40" fill="currentColor" aria-hidden="true">
      <path d="M20 2c2.5 11.7 6.3 15.5 18 18-11.7 2.5-15.5 6.3-18 18-2.5-11.7-6.3-15.5-18-18C13.7 17.5 17.5 13.7 20 2Z" />
    </svg>
  );
}
