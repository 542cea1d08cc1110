export { createTestRenderer } from './createTestRenderer';
