/**
 * What was copied last on this page. Browsers let a page write to the clipboard and often refuse to read it:
 * without HTTPS always, and whoever has no keyboard couldn't paste at all then.
 */
export const ownCopy = { text: '' };
