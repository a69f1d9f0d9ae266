export interface CircularProgressOptions {
  percent?: number;
  /** Diameter in pixels. */
  size?: number;
  lineWidth?: number;
  lineColor?: string;
  /** Degrees clockwise from the top at which the arc starts. */
  rotate?: number;
}

/** Replaces the element's content with a percentage and a progress ring. */
export function CircularProgress(element: HTMLElement, options: CircularProgressOptions = {}): void {
  const { percent = 25, size = 50, lineWidth = 10, lineColor = '#6ac288', rotate = 0 } = options;
  const label = Object.assign(document.createElement('span'), { textContent: `${percent}%` });
  const canvas = Object.assign(document.createElement('canvas'), { width: size, height: size });
  const context = canvas.getContext('2d')!;
  const start = ((rotate - 90) * Math.PI) / 180;

  const drawArc = (color: string, width: number, fraction: number) => {
    context.beginPath();
    context.arc(size / 2, size / 2, (size - lineWidth) / 2, start, start + 2 * Math.PI * fraction);
    context.strokeStyle = color;
    context.lineWidth = width;
    context.stroke();
  };
  drawArc('#123', 1, 1);
  drawArc(lineColor, lineWidth, Math.min(Math.max(percent / 100, 0), 1));
  element.replaceChildren(label, canvas);
}
