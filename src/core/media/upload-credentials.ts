import { environment } from '../environment/environment';

export interface UploadCredentials {
  accessKeyId: string;
  secretAccessKey: string;
  sessionToken?: string;
}

/** The credentials are read for each upload, so that short-lived ones from the back end could replace them. */
export async function uploadCredentials(): Promise<UploadCredentials> {
  return {
    accessKeyId: environment.aws_access_key_id,
    secretAccessKey: environment.aws_secret_access_key,
  };
}
