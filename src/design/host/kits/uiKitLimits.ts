/** What a UI kit may hold. The `.fig` beside a published one is a design that goes to the server. */
export const uiKitLimits = {
  /** Of its file. */
  bytes: 4_000_000,
  components: 64,
  /** Of all components together. */
  layers: 500,
  points: 50_000,
  /** So many components play side by side where people choose some. */
  sideBySide: 12,
} as const;
