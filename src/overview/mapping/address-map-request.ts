/** A point in pixels of the satellite picture. */
export type Point = [x: number, y: number];

/** What the platform needs to build the map of a property. */
export interface NewMapRequest {
  address_id: number;
  house_floor_count: number;
  satellite_image_s3_url: string;
  /** Three or more points, in whole pixels and in the order of drawing. */
  lot_outline_points: Point[];
  /** Empty when the tour was skipped. */
  house_tour_video_s3_url: string;
}

export interface AddressMapRequest extends NewMapRequest {
  id: number;
  /** What the platform asks for again, such as "video". */
  redo_requests: string[];
}
