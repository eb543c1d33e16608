import { environment } from '../environment/environment';

export interface UploadCredentials {
  accessKeyId: string;
  secretAccessKey: string;
  sessionToken?: string;
}

/** What signs uploads. Asked for each one, so that short-lived credentials of the back end can take its place. */
export async function uploadCredentials(): Promise<UploadCredentials> {
  return {
    accessKeyId: environment.aws_access_key_id,
    secretAccessKey: environment.aws_secret_access_key,
  };
}
