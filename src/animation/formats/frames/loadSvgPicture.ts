/** An SVG document as a picture. An address that holds the document itself is read many times faster than one of a blob, and leaves no memory behind. */
export async function loadSvgPicture(svg: string): Promise<HTMLImageElement> {
  await Promise.allSettled(effectPictures(svg).map(loadPicture));
  return loadPicture(`data:image/svg+xml;charset=utf-8,${encodeURIComponent(svg)}`);
}

/** What filters draw into the document. Firefox doesn't wait for it and would leave out the whole layer, unless it has read it before. */
function effectPictures(svg: string): string[] {
  const addresses = Array.from(svg.matchAll(/<feImage [^>]*href="(data:[^"]*)"/g), ([, address]) => address);
  return [...new Set(addresses)].map(
    (address) => new DOMParser().parseFromString(`<a>${address}</a>`, 'text/xml').documentElement.textContent,
  );
}

async function loadPicture(address: string): Promise<HTMLImageElement> {
  const picture = new Image();
  picture.src = address;
  await picture.decode();
  return picture;
}
