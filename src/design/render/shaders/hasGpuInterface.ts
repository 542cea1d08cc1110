/** Whether the browser offers WebGPU, which shaders are drawn with. */
export function hasGpuInterface(): boolean {
  return typeof navigator === 'object' && 'gpu' in navigator && Boolean(navigator.gpu);
}
