/** In which the studio shows itself. */
export function shownTheme(): 'light' | 'dark' {
  return document.documentElement.dataset.colorScheme === 'dark' ? 'dark' : 'light';
}
