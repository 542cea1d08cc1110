/** Writes a picture while the page draws: browsers do it in the pause between two frames, and on a still page they wait a second for one. */
export async function betweenFrames<Result>(write: () => Promise<Result>): Promise<Result> {
  const drawOn = () => {
    request = requestAnimationFrame(drawOn);
  };
  let request = requestAnimationFrame(drawOn);
  try {
    return await write();
  } finally {
    cancelAnimationFrame(request);
  }
}
