/** A new random identifier. Pages without a secure origin offer no UUIDs and get a shorter one made of the time and chance. */
export function generateId(): string {
  if (typeof globalThis.crypto?.randomUUID === 'function') return globalThis.crypto.randomUUID();
  return `m${Date.now().toString(36)}${Math.random().toString(36).slice(2, 10)}`;
}
