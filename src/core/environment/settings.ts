/**
 * The settings of a deployment and their defaults. A new setting is one line here; the build takes its value from
 * `settings.json` or from an environment variable, such as VESK_API_URL. All settings end up in the browser.
 */
export const DEFAULT_SETTINGS = {
  /** Turns on the advertising tags, error reporting and session recordings. */
  production: false,
  /** The deployment's name. All but "production" use the "-sandbox" twins of the feature flags. */
  environment: 'local',
  version: '',

  // The back end. Addresses end in "/". If empty, `api_secure` is `api_url`, and the others are the page's own origin.
  api_url: '',
  api_secure: '',
  customer_portal: '',
  client_id_login: '',
  client_secret_login: '',
  client_id_signup: '',
  client_secret_signup: '',
  /** The one password of all guest accounts, known to the back end. */
  guest_password: '',
  /** The domain of made-up e-mail addresses, for guest and partner accounts and for pros who have only a phone. */
  guest_email_domain: 'guest.invalid',

  // Object storage for uploads. Without a bucket address, the back end keeps the files.
  aws_access_key_id: '',
  aws_secret_access_key: '',
  /** The bucket and the deployment's folder in it, joined by "/". */
  aws_s3_bucket: 'vesk/local',
  aws_s3_bucket_url: '',
  aws_s3_region_bucket: 'us-east-1',
  /**
   * The base addresses of the pictures' delivery network and of the bucket. Only the bucket tells when and where a
   * picture was taken.
   */
  image_network_url: '',
  image_bucket_url: '',

  // Links and pictures in messages.
  /** More hosts of the platform, joined by ",". Links to them in a message become buttons. */
  platform_hosts: '',
  /** The host of the pictures that arrive by text message. */
  text_media_host: '',

  // The AI assistant and agents.
  /** The host of the language model. If empty, the application asks "/chat-api" on its own server. */
  chat_host_url: '',
  /** The address of the live speech service, if it is not the vendor's usual one. */
  live_service_url: '',
  /** A video that explains the agents. */
  agent_video_url: '',

  // Sign-in with Google and Apple.
  google_web_client_id: '',
  google_ios_client_id: '',
  apple_client_id: '',
  apple_redirect_uri: '',

  // The sign-up page.
  /** The names of the people quoted, joined by ",": two each for homes, maintenance, rentals and offices. */
  testimonial_names: '',
  /** The addresses of both portraits for rentals, joined by ",". */
  testimonial_rental_portraits: '',

  // Maps and places.
  /** Lets Google complete and locate addresses. The key needs the Maps JavaScript API and the Places API (New). */
  google_maps_key: '',
  /** The address of a MapLibre style. */
  map_style_url: '',
  /** The style for the dark look. If empty, `map_style_url` serves both looks. */
  map_dark_style_url: '',
  /** Answers with the caller's rough `latitude` and `longitude`, for the map of a visitor. */
  visitor_position_url: '',
  /** The service for facts about places and houses: address, ending in "/", and key. Restrict the key at the service. */
  property_data_url: '',
  property_data_key: '',

  // Analytics, advertising, error reporting, push messages.
  posthog_enabled: false,
  posthog_api_key: '',
  posthog_host: '',
  posthog_web_host: '/a',
  session_collector_url: '',
  /** The service that links a visitor's session with the later account. */
  session_record_url: '',
  facebook_pixel_id: '',
  google_analytics_id: '',
  /** Labels of the two conversions in the advertising account. */
  google_first_purchase_label: '',
  google_checkout_label: '',
  bing_uet_id: '',
  sentry_dsn: '',
  /** The deployment's tag in error reports. */
  loggly_tag: 'local',
  one_signal_app_id: '',

  // Payments. Without the keys the card field, the bank dialog and the captcha are the application's own.
  stripe_key: '',
  recaptcha_site_key: '',
  /** Where customers send money by ACH or wire. The addresses may have several lines. */
  transfer_routing_number: '',
  transfer_account_number: '',
  transfer_recipient_name: '',
  transfer_recipient_address: '',
  transfer_bank_name: '',
  transfer_bank_address: '',

  /** The marketplace partner's API, or a proxy before it. Empty: the local back end plays the partner. */
  thumbtack_api_url: '',
  /** The partner's Basic credential, sent to `thumbtack_api_url` only. Empty if a proxy adds the credential. */
  thumbtack_auth_token: '',

  // Vendors with a sign-in page. Without the page's address, the local back end plays the vendor. Without a source type
  // id, the vendor is found in the catalogue by name.
  ownerrez_url: '',
  ownerrez_client_id: '',
  ownerrez_source_type_id: '',
  smoobu_url: '',
  smoobu_client_id: '',
  smoobu_source_type_id: '',
  hospitable_url: '',
  hospitable_client_id: '',
  hospitable_source_type_id: '',
  remotelock_url: '',
  remotelock_client_id: '',
  /** The https address of the widget that links an employer's HR system. Empty: a dialog offers two made-up systems. */
  merge_link_script_url: '',
  /** The application's page at Zapier. */
  zapier_url: 'https://zapier.com/apps',

  // Booking.
  /** Accounts with this text in their e-mail address may choose the variant of the booking pages. If empty: none. */
  tester_email_marker: 'qavo905',
  /** The gift code that new clients of the coupon experiment get for a single job. */
  new_client_code: 'MARLOWVIP3',
  /** Customers who need special terms write to this address. */
  sales_email: 'sales@vesk.example',
  /** Customers write to this address about jobs at the marketplace partner, and pros for help. */
  concierge_email: 'concierge@vesk.example',

  // The back end's ids of the types of maintenance tasks. If an id is empty, its type is found by name.
  damage_issue_report_type_id: '',
  low_inventory_issue_report_type_id: '',
  pest_report_issue_report_type_id: '',
  utility_issue_issue_report_type_id: '',
  other_issue_report_type_id: '',

  // Pages outside the application that it links to.
  web_site: '',
  /** The secure web app, for browsers that are far too old for this application. */
  secure_app_url: '',
  /** If empty, "/terms" on the web site. */
  terms_url: '',
  privacy_url: '',
  /** The page for people who offer services. */
  pros_url: '',
  /** The pros' web app, which opens the link to a coming job. */
  pros_app_url: '',
  help_center: '',
  /** Where a call about ways to pay is booked. */
  schedule_call_url: '',
  /** Where a call about adding pros is booked. */
  add_pros_call_url: '',
  /** A video for new hosts. */
  welcome_video_url: '',
};

export type Settings = typeof DEFAULT_SETTINGS;
