/** An SVG document as a picture. An address that holds the document itself is read many times faster than one of a blob. */
export async function loadSvgPicture(svg: string): Promise<HTMLImageElement> {
  const picture = new Image();
  picture.src = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(svg)}`;
  await picture.decode();
  return picture;
}
