/** Shortcuts with which browsers on a Mac change their tabs before any page hears of them, and those that do the same there. */
export const appleShortcuts: Readonly<Record<string, string>> = {
  'Mod+Shift+]': 'Mod+Alt+]',
  'Mod+Shift+[': 'Mod+Alt+[',
};
