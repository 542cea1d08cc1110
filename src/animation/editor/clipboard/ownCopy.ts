/**
 * What was copied last on this page. Browsers let a page write to the clipboard and often refuse to read it:
 * without HTTPS always, and whoever has no keyboard couldn't paste at all then.
 */
const ownCopy = { text: '', mayBeOld: false };

export function noteOwnCopy(text: string): void {
  Object.assign(ownCopy, { text, mayBeOld: false });
}

/** Another program, or another part of the page, may have copied something. */
export function expectNewerCopy(): void {
  ownCopy.mayBeOld = true;
}

/** Empty where nothing was copied here, and where Ctrl+V knows better what was copied last. */
export function readOwnCopy(): string {
  return ownCopy.mayBeOld && !matchMedia('(pointer: coarse)').matches ? '' : ownCopy.text;
}
