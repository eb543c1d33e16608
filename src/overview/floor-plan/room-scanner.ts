export interface RoomScanSupport {
  supported: boolean;
  multiRoomSupported: boolean;
  /** Why scanning is not supported. */
  reason?: string;
}

export interface RoomScanResult {
  success: boolean;
  /** Where the model lies on the device. */
  usdzPath?: string;
  /** Where the room data lie on the device. */
  jsonPath?: string;
  roomCount: number;
  /** The public addresses of the files that are stored. */
  usdzUrl?: string;
  jsonUrl?: string;
}

/** The plugin "RoomPlan" of the iOS app. */
export interface RoomScanner {
  isSupported(): Promise<RoomScanSupport>;
  /** Runs the whole scanning screen. */
  startScan(): Promise<RoomScanResult>;
  getScanResults(): Promise<unknown>;
  openARQuickLook(model: { url: string }): Promise<void>;
}
