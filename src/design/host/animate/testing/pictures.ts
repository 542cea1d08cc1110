/** How many pixels of two pictures on white differ; edges that are smoothed in another way don't count. */
export async function shareOfOtherPixels(urls: readonly string[]): Promise<number> {
  const [pixels, others] = await Promise.all(
    urls.map(async (src) => {
      const image = Object.assign(new Image(), { src });
      await image.decode();
      const canvas = new OffscreenCanvas(200, 300).getContext('2d');
      if (!canvas) throw new Error('The browser gives no canvas.');
      canvas.fillStyle = 'white';
      canvas.fillRect(0, 0, 200, 300);
      canvas.drawImage(image, 0, 0);
      return canvas.getImageData(0, 0, 200, 300).data;
    }),
  );
  return pixels.filter((value, k) => Math.abs(value - others[k]) > 40).length / pixels.length;
}
