/*
 * Fetches object types, sticker types and privileges, each with a request of its own. The three
 * simple getters hand on what the server sends, while `getPrivilegesM` joins the lists and narrows
 * them. No answer is kept here, so each caller has to hold its own.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, forkJoin, map } from 'rxjs';
import { HttpService } from '@vesk-common/http/http.service';
import { $api } from '@vesk-common-root/api';
import { RoleType, getAccessLevelMask } from '../models/role-type.enum';
import { ObjectType, Privilege, StickerType, StickersCatalogue } from '../models/stickers-catalogue';

/** The catalogue of customer tags and of operators' privileges. */
@Injectable({ providedIn: 'root' })
export class PrivilegesService {
  private readonly http = inject(HttpService);

  getObjectTypes(): Observable<ObjectType[]> {
    return this.http.get($api`stickers/object-types`);
  }

  getPrivileges(): Observable<Privilege[]> {
    return this.http.get($api`stickers/privileges`);
  }

  getStickerTypes(): Observable<StickerType[]> {
    return this.http.get($api`stickers/sticker-types`);
  }

  /** Loads all three lists. Privileges keep only the access levels that a role can have. */
  getPrivilegesM(): Observable<StickersCatalogue & { privileges: Privilege[] }> {
    // Both kinds together give 15 | 16 = 31, so a privilege that comes with 63 leaves with 31.
    const mask = getAccessLevelMask(RoleType.Standard | RoleType.Share);
    // Emits once, after all three requests have completed. If one fails, the whole fails and no
    // partial result comes out. An object type with code 0 is dropped, since 0 as a parent code
    // means none.
    return forkJoin({
      objectTypes: this.getObjectTypes(),
      stickerTypes: this.getStickerTypes(),
      privileges: this.getPrivileges(),
    }).pipe(
      map(({ objectTypes, stickerTypes, privileges }) => ({
        objectTypes: objectTypes.filter(({ objectTypeCode }) => objectTypeCode !== 0),
        stickerTypes,
        privileges: privileges.map((privilege) => ({
          ...privilege,
          accessLevelMask: privilege.accessLevelMask & mask,
        })),
      })),
    );
  }
}
