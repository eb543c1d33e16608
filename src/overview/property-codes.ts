/** The building and land rules of a zip code. */
export interface PropertyCodes {
  location?: { city?: string };
  data?: {
    leaf_blower?: {
      gas_banned?: boolean | null;
      electric_allowed?: boolean | null;
      allowed_start_weekday?: string | null;
      allowed_start_weekend?: string | null;
      allowed_end?: string | null;
      electric_decibel_limit?: number | null;
    };
    water?: {
      drought_stage?: string | null;
      state_drought_status?: string | null;
      pressure_washing_allowed?: boolean | null;
      pressure_washing_recapture_required?: boolean | null;
      water_authority_name?: string | null;
    };
    business?: {
      business_license_required?: boolean | null;
      contractor_license_required_landscaping?: boolean | null;
      workers_comp_required?: boolean | null;
    };
    /** Short-term rentals. */
    str?: { str_allowed?: boolean | null; str_permit_required?: boolean | null };
    property?: {
      pool_fence_required?: boolean | null;
      pool_fence_height_min_ft?: number | null;
      smoke_detector_required?: boolean | null;
      co_detector_required?: boolean | null;
      fence_permit_required?: boolean | null;
    };
    parking?: {
      commercial_vehicle_overnight_allowed?: boolean | null;
      trailer_street_parking_hours?: number | null;
    };
  };
}
