#!/usr/bin/python3
"""A bare WebKitGTK window of a phone's size, with what Safari has switched on and its rule for sound. Its data lies below $HOME."""
import os
import gi

gi.require_version('Gtk', '3.0')
gi.require_version('WebKit2', '4.1')
from gi.repository import Gtk, WebKit2  # noqa: E402

FEATURES = {'FileSystem', 'AccessHandle', 'FileSystemWritableStream', 'StorageAPI', 'StorageAPIEstimate'}

home = os.environ['HOME']
data = WebKit2.WebsiteDataManager(base_data_directory=f'{home}/data', base_cache_directory=f'{home}/cache')
context = WebKit2.WebContext(website_data_manager=data)
context.set_automation_allowed(True)
context.set_preferred_languages(['de-DE'])


def show(view):
    window = Gtk.Window()
    window.set_decorated(False)
    window.set_default_size(390, 844)
    window.add(view)
    window.show_all()
    view.connect('close', lambda *_: window.destroy())
    return view


def create_view(*_):
    settings = WebKit2.Settings()
    features = WebKit2.Settings.get_all_features()
    for index in range(features.get_length()):
        feature = features.get(index)
        if feature.get_identifier() in FEATURES:
            settings.set_feature_enabled(feature, True)
    policies = WebKit2.WebsitePolicies(autoplay=WebKit2.AutoplayPolicy.ALLOW_WITHOUT_SOUND)
    view = WebKit2.WebView(
        web_context=context, settings=settings, is_controlled_by_automation=True, website_policies=policies
    )
    view.connect('create', lambda opener, _: show(WebKit2.WebView(related_view=opener)))
    return show(view)


def started(_, session):
    info = WebKit2.ApplicationInfo()
    info.set_name('Phone')
    session.set_application_info(info)
    session.connect('create-web-view', create_view)


context.connect('automation-started', started)
Gtk.main()
