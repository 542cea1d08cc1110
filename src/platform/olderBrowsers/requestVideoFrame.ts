/** `requestVideoFrameCallback` where one looks for frames in a video: each shows a little after it was found. Nothing is told about it. */
export function requestVideoFrame(this: HTMLVideoElement, show: VideoFrameRequestCallback): number {
  this.addEventListener('seeked', () => setTimeout(show, 50), { once: true });
  return 0;
}
