/** Gives each property of a font its own declaration. Charts of web pages have them all in one, which neither artwork nor designs know. */
export function writeOutFonts(root: Element): void {
  for (const element of root.querySelectorAll('[style*="font:"]')) {
    const style = element.getAttribute('style') ?? '';
    element.setAttribute(
      'style',
      style.replace(fontDeclaration, (_, font) => writeOut(font)),
    );
  }
}

const fontDeclaration = /(?<=^|;)\s*font\s*:([^;]*)/g;

function writeOut(font: string): string {
  const { style } = document.createElement('span');
  style.font = font;
  return fontProperties.map((name) => `${name}:${style.getPropertyValue(name)}`).join(';');
}

const fontProperties = ['font-style', 'font-weight', 'font-size', 'font-family'];
