import type { AnimationProject } from '#animation/document';

/** 16 hexadecimal digits that tell one state of a project from another. They guard against mix-ups and keep no secrets. */
export function projectFingerprint(project: AnimationProject): string {
  return textFingerprint(JSON.stringify(project));
}

/** Two hashes side by side over the text's UTF-16 units: FNV-1a and the xor form of djb2. */
export function textFingerprint(text: string): string {
  let a = 2_166_136_261;
  let b = 5381;
  for (let k = 0; k < text.length; k++) {
    const unit = text.charCodeAt(k);
    a = Math.imul(a ^ unit, 16_777_619);
    b = Math.imul(b, 33) ^ unit;
  }
  return hexadecimal(a) + hexadecimal(b);
}

const hexadecimal = (number: number) => (number >>> 0).toString(16).padStart(8, '0');
