import { kind } from '../store.ts';

/** Asks the platform to make the map of a property. */
export interface MapRequest {
  address_id: number;
  house_floor_count: number;
  satellite_image_s3_url: string;
  /** In pixels of the satellite image. */
  lot_outline_points: [x: number, y: number][];
  /** Empty if there is no tour. */
  house_tour_video_s3_url: string;
  /** What the customer should send again. */
  redo_requests: string[];
  state: 'pending' | 'finished' | 'deactivated';
  created_at: string;
}

/** The map that the platform made for a request. */
export interface MapRender {
  address_id: number;
  address_map_request_id: number;
  image_url: string;
  lot_outline_points: MapRequest['lot_outline_points'];
  created_at: string;
}

export const mapRequests = kind<MapRequest>('map-request');
export const mapRenders = kind<MapRender>('map-render');
