/*
 * Draws two logos as inline SVG for use beside a text. Both are hidden from assistive technology,
 * so whatever holds them needs a name of its own.
 */
import { AppleLogoIcon } from '@phosphor-icons/react/dist/csr/AppleLogo';

export function AppleIcon() {
  return <AppleLogoIcon weight="fill" size={19} aria-hidden="true" />;
}

/** The letter in its four colours. */
export function GoogleIcon() {
  // Each path starts where the one before it ends, for instance at 13.6 14.5 for the last two, so
  // moving one end opens a gap. The last path also draws the bar, with `H9`.
  return (
    <svg width="18" height="18" viewBox="0 0 18 18" fill="none" strokeWidth="3.4" aria-hidden="true">
      <path stroke="#ea4335" d="M14.2 4.1A7.1 7.1 0 0 0 2.7 5.8" />
      <path stroke="#fbbc05" d="M2.7 5.8a7.1 7.1 0 0 0 0 6.4" />
      <path stroke="#34a853" d="M2.7 12.2a7.1 7.1 0 0 0 10.9 2.3" />
      <path stroke="#4285f4" d="M13.6 14.5A7.1 7.1 0 0 0 16.1 9H9" />
    </svg>
  );
}
