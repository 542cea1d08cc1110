import type { GpuShaderDefinition } from 'shaders/core';
import type { ShaderComponentNode, ShaderPreset } from '#design/scene';

/** A shader that draws on its canvas, one frame at a time. */
export interface RunningShader {
  /** Moves its time on by so many seconds, and draws. */
  drawFrame(step: number): Promise<void>;
  dispose(): void;
}

export type StartShader = (preset: ShaderPreset, canvas: HTMLCanvasElement) => Promise<RunningShader>;

/** Prepares a shader on a canvas as large as it is in CSS pixels, which then gets those of the device. */
export const startShader: StartShader = async (preset, canvas) => {
  const [library, effects] = await Promise.all([import('shaders/core'), import('./shaderEffects')]);
  const { createGpuUniformsMap, resolveBoundingBox, rootPassthrough, shaderRendererGPU } = library;
  const definitions = new Map<string, GpuShaderDefinition>();
  for (const definition of Object.values<GpuShaderDefinition>(effects)) {
    for (const name of [definition.name, ...(definition.deprecatedNames ?? [])]) definitions.set(name, definition);
  }
  const renderer = shaderRendererGPU();
  let count = 0;

  const add = ({ type, id, props = {}, children = [] }: ShaderComponentNode, parentId: string, renderOrder: number) => {
    const definition = definitions.get(type);
    if (!definition) throw new Error(`There is no shader effect "${type}".`);
    const values: Record<string, unknown> = {};
    const maps: Record<string, never> = {};
    for (const [name, { default: usual }] of Object.entries(definition.props)) {
      const value = props[name] ?? usual;
      if (/url$/i.test(name) && value) refuseAddress(value);
      values[name] = isDriver(value) ? usual : value;
      if (isDriver(value)) maps[name] = value as never;
    }
    // What a file calls them can lead in circles.
    const nodeId = `effect-${++count}`;
    if (count > mostEffects) throw new Error(`A shader can have ${mostEffects} effects at most.`);
    const { blendMode = 'normal', maskSource, maskType = 'alpha', transform, boundingBox, ...others } = props;
    const look = {
      blendMode,
      opacity: others.opacity,
      visible: others.visible,
      flow: others.flow,
      absolute: others.absolute,
      id,
      renderOrder,
      maps: Object.keys(maps).length ? maps : undefined,
      mask: maskSource ? { source: maskSource, type: maskType } : undefined,
      transform: transform ? { ...untransformed, ...transform } : undefined,
      boundingBox: resolveBoundingBox(boundingBox as never),
    };
    const uniforms = createGpuUniformsMap(definition, values, nodeId);
    // The library reads these out of files itself, and takes what it doesn't know for its defaults.
    renderer.registerNode(nodeId, definition.fragment, parentId, look as never, uniforms, definition);
    for (const [order, child] of children.entries()) add(child, nodeId, order);
  };

  const check = () => {
    const reason = renderer.getFailureReason();
    if (reason) throw new Error(`The graphics card can't draw the shader: ${reason}.`);
  };
  try {
    // Its other colours are those of a wide screen, but the canvas doesn't say so.
    await renderer.initialize({ canvas, observeElement: false, colorSpace: 'srgb' });
    renderer.stopAnimation();
    check();
    renderer.registerNode(rootId, rootPassthrough.fragment, null, null, {}, rootPassthrough);
    for (const [order, component] of structuredClone(preset.components).entries()) add(component, rootId, order);
  } catch (failure) {
    renderer.cleanup();
    throw failure;
  }
  return {
    async drawFrame(step) {
      await renderer.renderSyntheticFrame(step, { waitForGpu: false });
      check();
    },
    dispose: renderer.cleanup,
  };
};

const rootId = 'shader';

/** More would keep the page busy for long, as it writes a program of them all. */
const mostEffects = 100;

const untransformed = {
  offsetX: 0,
  offsetY: 0,
  rotation: 0,
  scale: 1,
  anchorX: 0.5,
  anchorY: 0.5,
  edges: 'transparent',
};

/** Values that follow the time, the pointer or another effect. */
function isDriver(value: unknown): boolean {
  const type = typeof value === 'object' && value !== null && 'type' in value && value.type;
  return typeof type === 'string' && ['map', 'mouse', 'mouse-position', 'auto-animate'].includes(type);
}

/** A design from somebody else must not make this device call any server. */
function refuseAddress(value: unknown): void {
  if (typeof value !== 'string' || !/^(data|blob):/i.test(value)) {
    throw new Error("A shader can't show what lies on the internet.");
  }
}
