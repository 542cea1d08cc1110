/** An SVG document as a picture. Its address is short, since browsers keep each one that they have read for as long as the page is open. */
export async function loadSvgPicture(svg: string): Promise<HTMLImageElement> {
  await Promise.allSettled(effectPictures(svg).map(loadPicture));
  const address = URL.createObjectURL(new Blob([svg], { type: 'image/svg+xml' }));
  try {
    return await loadPicture(address);
  } finally {
    URL.revokeObjectURL(address);
  }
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
