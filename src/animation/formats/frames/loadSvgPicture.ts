/** An SVG document as a picture. Its address is short, since browsers keep each one that they have read for as long as the page is open. */
export async function loadSvgPicture(svg: string): Promise<HTMLImageElement> {
  const picture = new Image();
  const address = URL.createObjectURL(new Blob([svg], { type: 'image/svg+xml' }));
  try {
    picture.src = address;
    await picture.decode();
    return picture;
  } finally {
    URL.revokeObjectURL(address);
  }
}
