/** Whether a graphics card draws what the context shows, or the processor in its place; undefined where the browser doesn't tell. */
export function drawsWithCard(context: WebGLRenderingContext | WebGL2RenderingContext): boolean | undefined {
  const info = context.getExtension('WEBGL_debug_renderer_info');
  const name: unknown = info && context.getParameter(info.UNMASKED_RENDERER_WEBGL);
  return typeof name === 'string' && name !== '' ? !processors.test(name) : undefined;
}

const processors = /swiftshader|llvmpipe|softpipe|software|basic render/i;

/** Whether the processor surely draws the whole page. */
export function lacksGraphicsCard(): boolean {
  isLacking ??= probe();
  return isLacking;
}

let isLacking: boolean | undefined;

function probe(): boolean {
  const context = document.createElement('canvas').getContext('webgl');
  const answer = !context || drawsWithCard(context) === false;
  context?.getExtension('WEBGL_lose_context')?.loseContext();
  return answer;
}
