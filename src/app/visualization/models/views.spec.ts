import { TestBed } from '@angular/core/testing';
import { DetailConfig, DetailSourceConfigService } from '@vesk-common/details';
import { TableConfig, TableConfigService } from '@vesk-common/table';
import { NavItem } from '../../navigation/models/nav-item';
import { NAV_ITEMS } from '../../navigation/models/nav-items';
import { NavigationService } from '../../navigation/services/navigation.service';
import { ENTRY_COMPONENTS } from '../entry-components';
import { VIEW_CONFIGS } from './view-configs';
import { VIEW_GROUPS } from './view-groups';

describe('the navigation tree, the views and their groups', () => {
  const navigation = new NavigationService();
  const flat = (items: NavItem[]): NavItem[] => items.flatMap((item) => [item, ...flat(item.children ?? [])]);
  const nodes = flat(NAV_ITEMS);
  const views = VIEW_CONFIGS.map(({ viewId }) => viewId);

  it('have unique ids, and refer only to views, groups and widgets that exist', () => {
    const ids = nodes.map(({ ID }) => ID);
    expect(new Set(ids).size).toBe(ids.length);
    expect(new Set(views).size).toBe(views.length);

    const groups = VIEW_GROUPS.map(({ viewGroupId }) => viewGroupId);
    const links = (type: string) => nodes.filter(({ link }) => link.type === type).map(({ link }) => link.id);
    expect(views).toEqual(expect.arrayContaining([...links('view'), ...VIEW_GROUPS.flatMap((g) => g.views)]));
    expect(groups).toEqual(expect.arrayContaining(links('group')));
    const widgets = VIEW_CONFIGS.map(({ component }) => component.componentTypeName);
    expect(Object.keys(ENTRY_COMPONENTS)).toEqual(expect.arrayContaining(widgets));
  });

  it('link only to pages of the tree', () => {
    const pages = nodes.map((node) => navigation.getRootLink(NAV_ITEMS, node));
    const addresses = JSON.stringify(VIEW_CONFIGS).match(/"\/?\d+(\/\d+)+"|"\/\d+"/g) ?? [];
    expect(addresses.length).toBeGreaterThan(20);
    expect(pages).toEqual(
      expect.arrayContaining(addresses.map((address) => address.replace(/^"\/?/, '/').replace('"', ''))),
    );
  });

  it('name only columns and fields that one source has, because tables leave out others silently', () => {
    const known = [
      ...TestBed.inject(TableConfigService).sources.map(({ columns }) => columns),
      ...TestBed.inject(DetailSourceConfigService).sources.map(({ fields }) => fields),
    ].map((list) => new Set(list.map(({ fieldRef }) => fieldRef)));
    const asked = VIEW_CONFIGS.flatMap(({ component }) => Object.values(component.bindingInputs ?? {}))
      .map((value) => value as (TableConfig & Partial<DetailConfig>) | null)
      .flatMap((value) => (value?.columns || value?.fields ? value : []))
      .map(({ columns, fields, defaultSortFieldRef }) => [
        ...(columns ?? fields ?? []).map(({ fieldRef }) => fieldRef),
        ...(defaultSortFieldRef ? [defaultSortFieldRef] : []),
      ]);
    expect(asked.length).toBeGreaterThan(10);
    expect(asked.filter((refs) => !known.some((source) => refs.every((ref) => source.has(ref))))).toEqual([]);
  });

  it('load each widget by the name of its class', async () => {
    const types = await Promise.all(Object.values(ENTRY_COMPONENTS).map((load) => load()));
    expect(types.map(({ name }) => name.replace(/^_/, ''))).toEqual(Object.keys(ENTRY_COMPONENTS));
  });
});
