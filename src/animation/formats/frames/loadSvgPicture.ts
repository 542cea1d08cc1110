/** An SVG document as a picture. An address that holds the document itself is read many times faster than one of a blob, and leaves no memory behind. */
export async function loadSvgPicture(svg: string): Promise<HTMLImageElement> {
  await Promise.allSettled(innerDrawings(svg).map(loadPicture));
  return loadPicture(`data:image/svg+xml;charset=utf-8,${encodeURIComponent(svg)}`);
}

/** Artwork, and what filters draw into the document. Firefox doesn't wait for them and would leave out the whole layer, unless it has read them before. */
function innerDrawings(svg: string): string[] {
  const links = svg.matchAll(/<(?:feImage|image) [^>]*href="(data:image\/svg[^"]*)"/g);
  return [...new Set(Array.from(links, ([, address]) => address))].map(
    (address) => new DOMParser().parseFromString(`<a>${address}</a>`, 'text/xml').documentElement.textContent,
  );
}

async function loadPicture(address: string): Promise<HTMLImageElement> {
  const picture = new Image();
  picture.src = address;
  await picture.decode();
  return picture;
}
