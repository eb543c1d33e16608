/**
 * The deployment settings and what holds without them. A new setting is one line here; the build takes its value from
 * `settings.json` or from the variable VESK_ and the name in capitals. Everything here ends up in the browser.
 */
export const DEFAULT_SETTINGS = {
  /** Turns on the advertising tags and error reporting. */
  production: false,
  /** The deployment's name. All but "production" use the "-sandbox" twins of the feature flags. */
  environment: 'local',
  version: '',

  // The back end. Addresses end in "/"; left empty, they are the page's own origin.
  api_url: '',
  api_secure: '',
  customer_portal: '',
  client_id_login: '',
  client_secret_login: '',
  client_id_signup: '',
  client_secret_signup: '',
  /** The one password of all guest accounts, known to the back end. */
  guest_password: '',
  /** The domain of the made-up addresses of guest and partner accounts, and of pros who have a phone alone. */
  guest_email_domain: 'guest.invalid',

  // Object storage for uploads. Without a bucket address, the back end keeps the files.
  aws_access_key_id: '',
  aws_secret_access_key: '',
  /** The bucket and the deployment's folder in it, joined by "/". */
  aws_s3_bucket: 'vesk/local',
  aws_s3_bucket_url: '',
  aws_s3_region_bucket: 'us-east-1',
  /** Stored pictures may come from a delivery network, which does not tell their date and place: its base, and the bucket's. */
  image_network_url: '',
  image_bucket_url: '',

  // Messages.
  /** More hosts of the platform, joined by ",", whose links in a message are shown as its own buttons. */
  platform_hosts: '',
  /** The host of the pictures that arrive by text message. */
  text_media_host: '',

  // The AI assistant and agents.
  /** The host of the language model. Without one, "/chat-api" of the application's own server is asked. */
  chat_host_url: '',
  /** The live speech service, where it is not at its vendor's usual address. */
  live_service_url: '',
  /** Tells what the agents do. */
  agent_video_url: '',

  // Sign-in with Google and Apple.
  google_web_client_id: '',
  google_ios_client_id: '',
  apple_client_id: '',
  apple_redirect_uri: '',

  // The sign-up page.
  /** Who is quoted, joined by ",": two names each for homes, maintenance, rentals and offices. */
  testimonial_names: '',
  /** The addresses of the two hosts' pictures, joined by ",". */
  testimonial_rental_portraits: '',

  // Maps and places.
  /** Lets Google complete and place addresses; its key needs the Maps JavaScript API and the Places API (New). */
  google_maps_key: '',
  /** The address of a MapLibre style. */
  map_style_url: '',
  /** The one for the dark look, if it is another. */
  map_dark_style_url: '',
  /** Answers with the rough `latitude` and `longitude` of who asks, for the map of a visitor. */
  visitor_position_url: '',
  /** Facts about places and houses: the service's address, ending in "/", and its key. Restrict the key at the service. */
  property_data_url: '',
  property_data_key: '',

  // Analytics, advertising, error reporting, push messages.
  posthog_enabled: false,
  posthog_api_key: '',
  posthog_host: '',
  posthog_web_host: '/a',
  session_collector_url: '',
  /** Ties the visitor's session to the account that signs in. */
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
  /** The partner's Basic credential, which goes to that address alone. Leave it empty where a proxy adds it. */
  thumbtack_auth_token: '',

  // Vendors with a sign-in page. Without its address, the local back end plays the vendor. Without the id of its
  // entry in the catalogue, that is looked up by its name.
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
  /** The https address of the widget that links an employer's HR system. Empty: a dialog offers two made-up ones. */
  merge_link_script_url: '',
  /** The application's page at Zapier. */
  zapier_url: 'https://zapier.com/apps',

  // Booking.
  /** Accounts with this in their e-mail address choose the variant of the booking pages. Empty: nobody does. */
  tester_email_marker: 'qavo905',
  /** The gift code that new clients of the coupon experiment get for a single job. */
  new_client_code: 'MARLOWVIP3',
  /** For who needs another agreement than the usual terms. */
  sales_email: 'sales@vesk.example',
  /** Is told of jobs that were booked at the marketplace partner. */
  concierge_email: 'concierge@vesk.example',

  // The back end's ids of the types of maintenance tasks. One that is left empty is found by its name.
  damage_issue_report_type_id: '',
  low_inventory_issue_report_type_id: '',
  pest_report_issue_report_type_id: '',
  utility_issue_issue_report_type_id: '',
  other_issue_report_type_id: '',

  // Pages outside the application that it links to.
  web_site: '',
  /** The secure web app, where browsers are sent that are far too old for this one. */
  secure_app_url: '',
  /** Left empty, it is "/terms" on the web site. */
  terms_url: '',
  privacy_url: '',
  /** Where people go who offer services. */
  pros_url: '',
  /** The pros' web app, which opens the link to a coming job. */
  pros_app_url: '',
  help_center: '',
  /** Where a call about integrations is booked. */
  schedule_call_url: '',
  /** Where a call about adding pros is booked. */
  add_pros_call_url: '',
  /** Welcomes new hosts. */
  welcome_video_url: '',
};

export type Settings = typeof DEFAULT_SETTINGS;
