/** An SVG document as a picture. An address that holds the document itself is read many times faster than one of a blob, and leaves no memory behind. */
export async function loadSvgPicture(svg: string): Promise<HTMLImageElement> {
  await Promise.allSettled(innerDrawings(svg).flatMap(readAhead));
  return loadSvg(svg);
}

/** Artwork, and what filters draw into the document, by their addresses as they stand there. */
function innerDrawings(svg: string): string[] {
  const links = svg.matchAll(/<(?:feImage|image) [^>]*href="(data:image\/svg[^"]*)"/g);
  return [...new Set(Array.from(links, ([, link]) => link))];
}

/**
 * Firefox doesn't wait for what lies in an SVG document, and would leave out the whole layer, unless another such document has read it before. It
 * doesn't tell when that has, so the page reads the same. What the page alone has read doesn't count once a service worker keeps the studio.
 */
function readAhead(link: string): Promise<HTMLImageElement>[] {
  const address = new DOMParser().parseFromString(`<a>${link}</a>`, 'text/xml').documentElement.textContent;
  const around = `<svg xmlns="http://www.w3.org/2000/svg" width="1" height="1"><image width="1" height="1" href="${link}"/></svg>`;
  return [loadSvg(around), loadPicture(address)];
}

const loadSvg = (svg: string) => loadPicture(`data:image/svg+xml;charset=utf-8,${encodeURIComponent(svg)}`);

async function loadPicture(address: string): Promise<HTMLImageElement> {
  const picture = new Image();
  picture.src = address;
  await picture.decode();
  return picture;
}
