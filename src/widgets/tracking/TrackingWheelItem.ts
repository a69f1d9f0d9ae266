export type ExportMode = 'exportButtonInclusive' | 'exportButtonExclusive';

export interface WheelExportRequest {
  attributes: TrackingWheelItem;
  exportMode: ExportMode;
  /** Ends the wheel's busy state. */
  onExportFinished(): void;
  wheel: HTMLElement;
}

/** One tracking figure, drawn as a wheel or as a bar. */
export interface TrackingWheelItem {
  id?: string;
  /** The tracking type that the figure counts. */
  type?: string;
  /** A percentage, a count such as "3 of 8", or "N/A". */
  value: number | string;
  /** The wheel's diameter in pixels. */
  circleSize?: number;
  topTitle?: string;
  bottomTitle?: string;
  className?: string;
  itemClass?: string;
  isHorizontalProgress?: boolean;
  hideHundredPercentValues?: boolean;
  enableExport?: boolean;
  /** The export menu is drawn only with these texts. */
  localeExport?: { EXPORT: string; EXCEL_EXPORT: string; Inclusive: string; Exclusive: string };
  onExportClicked?(request: WheelExportRequest): void;
}
