/** What brings drawings in knows arrowheads only as attributes. Drawing programs write them into styles, which win. */
export function markersAsAttributes(root: Element): void {
  for (const element of root.querySelectorAll('[style*="marker"]')) {
    const style = element.getAttribute('style') ?? '';
    const rest = style.replace(markerDeclaration, (_, name: string | undefined, value: string) => {
      for (const place of name ? [name] : ['-start', '-mid', '-end'])
        element.setAttribute(`marker${place}`, value.trim());
      return '';
    });
    element.setAttribute('style', rest);
  }
}

const markerDeclaration = /(?<=^|;)\s*marker(-(?:start|mid|end))?\s*:([^;]*)/g;
