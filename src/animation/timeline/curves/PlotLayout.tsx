import type { ComponentProps, ReactNode, RefObject } from 'react';
import { classNames, spokenName } from '#platform/ui';
import styles from './PlotLayout.module.css';

interface PlotLayoutProps extends ComponentProps<'div'> {
  plot: RefObject<HTMLDivElement | null>;
  /** Columns of tools left and right of the plot; on a narrow screen rows above and below it. */
  before: ReactNode;
  after: ReactNode;
}

/** A plot with its tools around it. The plot takes the height that is left. */
export function PlotLayout({ plot, before, after, children, className, ...rest }: PlotLayoutProps) {
  return (
    <div className={classNames(styles.room, className)}>
      <div className={styles.layout}>
        {before}
        <div ref={plot} className={styles.plot} {...rest}>
          {children}
        </div>
        {after}
      </div>
    </div>
  );
}

/** A column, or a row, of tools beside the plot. */
export function PlotTools({ className, ...rest }: ComponentProps<'div'>) {
  return <div className={classNames(styles.tools, className)} {...rest} />;
}

interface PlotToolProps extends ComponentProps<'button'> {
  /** What stands beside the icon, or under it on a narrow screen; in the current language. */
  label: string;
  /** Says more than the label, to those who point at the button or don't see it. */
  name?: string;
  /** What the pointer reads, where it differs from the name. */
  tooltip?: string;
  icon: ReactNode;
}

/** One of the tools. */
export function PlotTool({ label, name, tooltip, icon, className, ...rest }: PlotToolProps) {
  return (
    <button
      type="button"
      className={classNames(styles.tool, className)}
      {...(name && { 'aria-label': spokenName(label, name), 'data-tooltip': tooltip ?? name })}
      {...rest}
    >
      {icon}
      {label}
    </button>
  );
}
