import { ConstDefine } from '@/core/const/ConstDefine';
import { deployment } from '@/core/const/deployment';
import type { LoginData } from '@/hosts/android/OvraManager';
import type { LoginOptions } from '@/mirvo/auth/QvAuthManager';

/** The options of a login with what the Android application has given. `subKey` is a value of `OvraLoginType`. */
export function optionsOfApp([, openid, token]: LoginData, subKey: number): LoginOptions {
  return {
    loginInfo: { openid: String(openid), token: String(token) },
    extraDataBuff: `{"ovrasubkey": ${subKey}}`,
  };
}

/** The options of a login inside the Instant Games host. */
export function optionsOfInstantGame(): LoginOptions {
  const { fb_test_server, fb_pro_server } = ConstDefine.ConnectFBEnv;
  const server = deployment.is_connect_fb_test_server ? fb_test_server : fb_pro_server;
  return { extraDataBuff: `{"instantid": ${server}}` };
}

/** The first word of a name. */
export function firstName(name: string): string {
  return name.split(' ')[0] ?? '';
}
