export type ChooserKind = 'images' | 'replacement' | 'animations';

/** Opens the device's own dialog for these files. The screen has a hidden input for each kind. */
export function chooseFiles(kind: ChooserKind): void {
  document.getElementById(chooserId(kind))?.click();
}

export function chooserId(kind: string): string {
  return `editor-files-${kind}`;
}
