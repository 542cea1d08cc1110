/*
 * Starts the bridge with the two globals that Figma gives a plugin.
 */
import { startBridge } from './bridge';
import type { FigmaApi } from './FigmaApi';

declare const figma: FigmaApi;
declare const __html__: string;

startBridge(figma, __html__);
