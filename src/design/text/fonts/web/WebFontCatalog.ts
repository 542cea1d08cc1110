import type { WebFonts } from '../manager/WebFonts';

export class WebFontCatalog implements WebFonts {
  setEnabled() {}
  setRemoteFetch() {}
  enabledProviders() {
    return [];
  }
  preloadFamilies() {}
  async listFamilies() {
    return [];
  }
  async familyFaces() {
    return [];
  }
  async fetchFont() {
    return null;
  }
  resetFailures() {}
}
