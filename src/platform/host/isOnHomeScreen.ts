/** Whether the page was opened by its icon on the device's home screen. */
export function isOnHomeScreen(): boolean {
  return matchMedia('(display-mode: standalone)').matches || Reflect.get(navigator, 'standalone') === true;
}
