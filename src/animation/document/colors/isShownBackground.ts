/** Whether a composition has a ground of its own. */
export function isShownBackground(background: string): boolean {
  return background !== 'transparent' && background !== 'none';
}
