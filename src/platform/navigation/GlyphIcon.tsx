import type { CSSProperties } from 'react';
import { classNames } from '../pieces/classNames';
import './GlyphIcon.css';
import glyphCodes from './glyphCodes.json';

export type GlyphName = keyof typeof glyphCodes;

interface GlyphIconProps {
  name: GlyphName;
  /** Pixels. */
  size?: number;
  /** For what is chosen or on. */
  filled?: boolean;
  className?: string;
  style?: CSSProperties;
  /** Its name for people who don't see it. Without one it only decorates. */
  label?: string;
}

/** A glyph of the studio's icon font. */
export function GlyphIcon({ name, size = 30, filled = false, className, style, label }: GlyphIconProps) {
  return (
    <span
      className={classNames('kit-icon', filled && 'filled', className)}
      style={{ fontSize: size, ...style }}
      {...(label ? { role: 'img', 'aria-label': label } : { 'aria-hidden': true })}
    >
      {String.fromCodePoint(Number.parseInt(glyphCodes[name], 16))}
    </span>
  );
}
